#pragma once

#include <filesystem>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace Engine {

// The whole file, or nothing where there is none. Throws std::filesystem::filesystem_error when it cannot be
// read.
std::optional<std::string> ReadFile(const std::filesystem::path& path);

// Writes the whole file in place; when it returns, the text is on the disk. Throws like ReadFile, and may
// then leave a part of it.
void WriteFile(const std::filesystem::path& path, std::string_view text);

// Replaces the whole file, or fails with std::filesystem::filesystem_error and leaves the old one. So does a
// crash or an empty battery at any moment. The text goes to "<name>.tmp" first, which takes the place of the
// file's ending.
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
