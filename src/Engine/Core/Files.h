#pragma once

#include <filesystem>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace Engine {

// The file's contents, or nothing when it doesn't exist. Throws std::filesystem::filesystem_error when it
// can't be read.
std::optional<std::string> ReadFile(const std::filesystem::path& path);

// Writes the file in place and flushes it to the disk. Throws like ReadFile, and may then leave a partial
// file. Only its user can read the file, as on a phone.
void WriteFile(const std::filesystem::path& path, std::string_view text);

// What changes files, virtual so that a test can fail or kill a writer at each step. All of it throws
// std::filesystem::filesystem_error.
class Files {
 public:
  virtual ~Files() = default;
  virtual void Write(const std::filesystem::path& file, std::string_view text);
  virtual void Move(const std::filesystem::path& from, const std::filesystem::path& to);
  virtual void Delete(const std::filesystem::path& file);

  // Moves aside a directory that has the name of a file.
  void MakeRoomFor(const std::filesystem::path& file);

  // Writes the text beside the file, then renames it: after a failure, a crash or a power loss the old
  // contents are intact. Only a crash leaves the temporary file behind.
  void Replace(const std::filesystem::path& file, std::string_view text,
               const std::filesystem::path& temporary);
};

// Files::Replace with a temporary file of the same name and the extension ".tmp".
void WriteFileSafely(const std::filesystem::path& path, std::string_view text);

// When it returns, the names that were added, changed or removed in the folder are on the disk. Does nothing
// on a file system that can't do this.
void SyncFolder(const std::filesystem::path& folder);

// False also when that can't be found out.
bool IsDirectory(const std::filesystem::path& path);

// Where to keep a file that is of no use but must not be lost: "<name>.unreadable", or "<name>.unreadable.2"
// and so on when that is taken.
std::filesystem::path UnusedAsidePath(const std::filesystem::path& path);
std::vector<std::filesystem::path> FilesSetAside(const std::filesystem::path& path);

}  // namespace Engine
