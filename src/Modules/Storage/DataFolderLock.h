#pragma once

#include <filesystem>

namespace Velmora {

// Keeps a second instance of the game out of a data folder, where each would overwrite the other's saves. The
// system releases the lock when the process ends, however it ends.
class DataFolderLock {
 public:
  // Throws std::runtime_error with a sentence for the player when another instance holds the lock.
  explicit DataFolderLock(const std::filesystem::path& folder);
  ~DataFolderLock();
  DataFolderLock(const DataFolderLock&) = delete;
  DataFolderLock& operator=(const DataFolderLock&) = delete;

 private:
  int _descriptor;
};

}  // namespace Velmora
