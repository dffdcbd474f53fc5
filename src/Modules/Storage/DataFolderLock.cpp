#include "Modules/Storage/DataFolderLock.h"

#include <cerrno>
#include <fcntl.h>
#include <stdexcept>
#include <sys/file.h>
#include <unistd.h>

namespace Velmora {

// The folder itself is locked, so a read-only one works too. Where it can't be opened or locked at all, the
// game starts anyway: the storage reports it if saving fails.
DataFolderLock::DataFolderLock(const std::filesystem::path& folder) {
  std::error_code ignored;
  std::filesystem::create_directories(folder, ignored);
  _descriptor = ::open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
  if (_descriptor >= 0 && ::flock(_descriptor, LOCK_EX | LOCK_NB) != 0 && errno == EWOULDBLOCK) {
    ::close(_descriptor);
    throw std::runtime_error("The game is already running with the data folder " + folder.string() + ".");
  }
}

DataFolderLock::~DataFolderLock() {
  if (_descriptor >= 0) ::close(_descriptor);
}

}  // namespace Velmora
