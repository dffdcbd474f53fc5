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

// Replaces the file atomically: after a failure (std::filesystem::filesystem_error), a crash or a power loss
// the old contents are intact. The temporary file has the same name with the extension ".tmp".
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
