#pragma once

#include <filesystem>
#include <functional>
#include <string>
#include <string_view>

#include "Engine/Core/Files.h"

namespace Velmora {

// One stored text: its file, the text before it (".bak") and the one being written (".tmp"). Wherever a write
// ends, the new text or the old one is there, whole.
class FilePersistenceHandler {
 public:
  struct LoadResult {
    bool isAccepted = false;
    bool hasIoError = false;  // a file that could not be read may hold a newer text
  };

  // Throws std::invalid_argument unless the key is a file name with an extension.
  FilePersistenceHandler(Engine::Files& files, const std::filesystem::path& folder, const std::string& key);

  // Offers the newest text, then the one before it. A refused text is kept as "user_data.sav.unreadable".
  // After an I/O error every file stays where it is.
  LoadResult TryLoad(const std::function<bool(const std::string& text)>& accept);

  // The two steps of a save. They throw what Engine::Files throws; the old text is still there then.
  void WriteTemporary(std::string_view data);
  void ReplaceWithTemporary();  // does nothing if there is no temporary file

  // Also deletes the texts that were set aside.
  void Clear();

 private:
  void SetAside(const std::filesystem::path& file);
  void MakeRoom();

  Engine::Files& _files;
  std::filesystem::path _path, _backupPath, _tempPath;
};

}  // namespace Velmora
