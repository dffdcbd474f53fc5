#pragma once

#include <filesystem>
#include <functional>
#include <string>
#include <string_view>

namespace Velmora {

// The steps that change the disk, for a test to fail or end a writer at each of them. They throw
// std::filesystem::filesystem_error.
class Files {
 public:
  virtual ~Files() = default;
  virtual void Write(const std::filesystem::path& file, std::string_view text);
  virtual void Move(const std::filesystem::path& from, const std::filesystem::path& to);
  virtual void Delete(const std::filesystem::path& file);
};

// One stored text: its file, the text before it (".bak") and the one being written (".tmp"). Wherever a write
// ends, the new text or the old one is there, whole.
class FilePersistenceHandler {
 public:
  FilePersistenceHandler(Files& files, const std::filesystem::path& folder, const std::string& key);

  // Offers the newest text, then the one before it. What is refused, or can't be read, is kept as
  // "user_data.sav.unreadable".
  bool TryLoad(const std::function<bool(const std::string& text)>& accept);

  // Throws what Files throw; the old text is still there then.
  void Save(std::string_view data);
  void Clear();

 private:
  void SetAside(const std::filesystem::path& file, const std::string& reason);

  Files& _files;
  std::filesystem::path _path, _backupPath, _tempPath;
};

}  // namespace Velmora
