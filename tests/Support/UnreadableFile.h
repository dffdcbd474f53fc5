#pragma once

#include <filesystem>

// While it lives, opening the file fails with an I/O error, even for root: a link to itself takes its place.
// The file comes back afterwards only if that link was left alone.
class UnreadableFile {
 public:
  explicit UnreadableFile(std::filesystem::path path)
      : _path(std::move(path)), _kept(_path.string() + ".kept") {
    std::filesystem::rename(_path, _kept);
    std::filesystem::create_symlink(_path, _path);
  }
  ~UnreadableFile() {
    if (std::filesystem::is_symlink(_path)) std::filesystem::rename(_kept, _path);
  }
  UnreadableFile(const UnreadableFile&) = delete;
  UnreadableFile& operator=(const UnreadableFile&) = delete;

 private:
  std::filesystem::path _path, _kept;
};
