/*
 * Owns a uniquely named folder for the length of a scope.
 */
#pragma once

#include <filesystem>
#include <stdlib.h>
#include <string>

// A temporary folder that is deleted with this object.
class TemporaryFolder {
 public:
  TemporaryFolder() {
    // mkdtemp replaces the X's in place, so it needs a writable string.
    std::string name = (std::filesystem::temp_directory_path() / "tilvane-XXXXXX").string();
    path = ::mkdtemp(name.data());
  }
  TemporaryFolder(const TemporaryFolder&) = delete;
  TemporaryFolder& operator=(const TemporaryFolder&) = delete;
  // Links inside are removed without touching what they point to.
  ~TemporaryFolder() { std::filesystem::remove_all(path); }

  std::filesystem::path path;
};
