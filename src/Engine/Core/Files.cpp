#include "Engine/Core/Files.h"

#include <cerrno>
#include <cstdio>
#include <memory>
#include <unistd.h>

namespace Engine {

namespace {

using File = std::unique_ptr<std::FILE, decltype([](std::FILE* file) { std::fclose(file); })>;

[[noreturn]] void ThrowLastError(const char* what, const std::filesystem::path& path) {
  throw std::filesystem::filesystem_error(what, path, std::error_code(errno, std::generic_category()));
}

}  // namespace

std::optional<std::string> ReadFile(const std::filesystem::path& path) {
  const File file(std::fopen(path.c_str(), "rb"));
  if (!file) {
    if (errno == ENOENT) return std::nullopt;
    ThrowLastError("cannot open", path);
  }
  std::string text(std::filesystem::file_size(path), '\0');
  text.resize(std::fread(text.data(), 1, text.size(), file.get()));
  if (std::ferror(file.get())) ThrowLastError("cannot read", path);
  return text;
}

void WriteFile(const std::filesystem::path& path, std::string_view text) {
  if (path.has_parent_path()) std::filesystem::create_directories(path.parent_path());
  const File file(std::fopen(path.c_str(), "wb"));
  if (!file) ThrowLastError("cannot create", path);
  if (std::fwrite(text.data(), 1, text.size(), file.get()) != text.size() || std::fflush(file.get()) != 0 ||
      ::fsync(::fileno(file.get())) != 0) {
    ThrowLastError("cannot write", path);
  }
}

void WriteFileSafely(const std::filesystem::path& path, std::string_view text) {
  auto temporary = path;
  temporary.replace_extension(".tmp");
  // Flushed, or else the new name could reach the disk before the text does.
  WriteFile(temporary, text);
  std::filesystem::rename(temporary, path);
}

}  // namespace Engine
