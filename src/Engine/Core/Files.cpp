/*
 * Reads whole files into strings and replaces files so that the old contents survive a failed
 * write. Replace depends on the order of its steps: the text is written and flushed to a temporary
 * file, a directory in the way is moved aside, and only then does a rename put the new file in
 * place. These steps go through the virtual Write, Move and Delete, while the free functions do
 * the actual work on the disk.
 */
#include "Engine/Core/Files.h"

#include <cerrno>
#include <cstdio>
#include <fcntl.h>
#include <memory>
#include <sys/stat.h>
#include <unistd.h>

namespace Engine {

namespace {

constexpr const char* AsideSuffix = ".unreadable";

using File = std::unique_ptr<std::FILE, decltype([](std::FILE* file) { std::fclose(file); })>;

// Call it straight after the failed call, before anything else can change errno.
[[noreturn]] void ThrowLastError(const char* what, const std::filesystem::path& path) {
  throw std::filesystem::filesystem_error(what, path, std::error_code(errno, std::generic_category()));
}

}  // namespace

std::optional<std::string> ReadFile(const std::filesystem::path& path) {
  const File file(std::fopen(path.c_str(), "rb"));
  if (!file) {
    // Only a missing file counts as nothing. A file that exists but can't be opened throws, so a
    // caller doesn't take it for a new one.
    if (errno == ENOENT) return std::nullopt;
    ThrowLastError("cannot open", path);
  }
  std::string text(std::filesystem::file_size(path), '\0');
  // Cuts the text to what was read, in case the file has shrunk since its size was taken.
  text.resize(std::fread(text.data(), 1, text.size(), file.get()));
  if (std::ferror(file.get())) ThrowLastError("cannot read", path);
  return text;
}

void WriteFile(const std::filesystem::path& path, std::string_view text) {
  if (path.has_parent_path()) std::filesystem::create_directories(path.parent_path());
  const File file(std::fopen(path.c_str(), "wb"));
  if (!file) ThrowLastError("cannot create", path);
  ::fchmod(::fileno(file.get()), S_IRUSR | S_IWUSR);  // fails only where files have no permissions
  // The order matters: fwrite may only fill the buffer, fflush hands it to the system and fsync
  // waits for the disk. A full disk may show up in any of the three.
  if (std::fwrite(text.data(), 1, text.size(), file.get()) != text.size() || std::fflush(file.get()) != 0 ||
      ::fsync(::fileno(file.get())) != 0) {
    ThrowLastError("cannot write", path);
  }
}

void Files::Write(const std::filesystem::path& file, std::string_view text) { WriteFile(file, text); }

void Files::Move(const std::filesystem::path& from, const std::filesystem::path& to) {
  std::filesystem::rename(from, to);
}

void Files::Delete(const std::filesystem::path& file) { std::filesystem::remove(file); }

void Files::MakeRoomFor(const std::filesystem::path& file) {
  // A rename can't put a file in the place of a directory, so without this Replace would fail each
  // time.
  if (IsDirectory(file)) Move(file, UnusedAsidePath(file));
}

void Files::Replace(const std::filesystem::path& file, std::string_view text,
                    const std::filesystem::path& temporary) {
  try {
    Write(temporary, text);  // and flushes it, or else the new name could reach the disk before the text does
    MakeRoomFor(file);
    Move(temporary, file);
  } catch (...) {
    std::error_code unknown;  // or the part that was written would keep a full disk full
    if (std::filesystem::is_regular_file(temporary, unknown)) Delete(temporary);
    throw;
  }
}

void WriteFileSafely(const std::filesystem::path& path, std::string_view text) {
  // "a.json" and "a.txt" share the temporary file "a.tmp", so they must not be written at the same
  // time.
  Files().Replace(path, text, std::filesystem::path(path).replace_extension(".tmp"));
}

void SyncFolder(const std::filesystem::path& folder) {
  const int descriptor = ::open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
  if (descriptor < 0) return;
  ::fsync(descriptor);
  ::close(descriptor);
}

bool IsDirectory(const std::filesystem::path& path) {
  std::error_code unknown;
  return std::filesystem::is_directory(path, unknown);
}

std::filesystem::path UnusedAsidePath(const std::filesystem::path& path) {
  const std::string first = path.string() + AsideSuffix;
  std::string aside = first;
  std::error_code unknown;
  // A check that fails counts as an unused name, which also ends the loop.
  for (int copy = 2; std::filesystem::exists(aside, unknown); ++copy)
    aside = first + "." + std::to_string(copy);
  return aside;
}

std::vector<std::filesystem::path> FilesSetAside(const std::filesystem::path& path) {
  const std::string prefix = path.filename().string() + AsideSuffix;
  std::vector<std::filesystem::path> files;
  std::error_code noFolder;
  // A folder that can't be opened gives no entries, and so an empty list. The prefix also matches
  // the numbered names, such as "a.json.unreadable.2".
  for (const auto& entry : std::filesystem::directory_iterator(path.parent_path(), noFolder)) {
    if (entry.is_regular_file() && entry.path().filename().string().starts_with(prefix))
      files.push_back(entry);
  }
  return files;
}

}  // namespace Engine
