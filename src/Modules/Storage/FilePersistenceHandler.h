#pragma once

#include <filesystem>
#include <functional>
#include <string>
#include <string_view>

namespace Velmora {

// The file operations, virtual so that a test can fail or kill a writer at each one. They throw
// std::filesystem::filesystem_error.
class Files {
 public:
  virtual ~Files() = default;
  virtual void Write(const std::filesystem::path& file, std::string_view text);
  virtual void Move(const std::filesystem::path& from, const std::filesystem::path& to);
  virtual void Delete(const std::filesystem::path& file);

  // Moves aside a directory that has the name of a file.
  void MakeRoomFor(const std::filesystem::path& file);
};

// One stored text: its file, the text before it (".bak") and the one being written (".tmp"). Wherever a write
// ends, the new text or the old one is there, whole.
class FilePersistenceHandler {
 public:
  struct LoadResult {
    bool isAccepted = false;
    bool hasIoError = false;  // a file that could not be read may hold a newer text
  };

  // Throws std::invalid_argument unless the key is a file name with an extension.
  FilePersistenceHandler(Files& files, const std::filesystem::path& folder, const std::string& key);

  // Offers the newest text, then the one before it. A refused text is kept as "user_data.sav.unreadable".
  // After an I/O error every file stays where it is.
  LoadResult TryLoad(const std::function<bool(const std::string& text)>& accept);

  // The two steps of a save. They throw what Files throw; the old text is still there then.
  void WriteTemporary(std::string_view data);
  void ReplaceWithTemporary();  // does nothing if there is no temporary file

  // Also deletes the texts that were set aside.
  void Clear();

 private:
  void SetAside(const std::filesystem::path& file);
  void MakeRoom();

  Files& _files;
  std::filesystem::path _path, _backupPath, _tempPath;
};

}  // namespace Velmora
