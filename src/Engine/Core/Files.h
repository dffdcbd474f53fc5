#pragma once

#include <filesystem>
#include <optional>
#include <string>
#include <string_view>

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

}  // namespace Engine
