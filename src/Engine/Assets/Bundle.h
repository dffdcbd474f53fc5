#pragma once

#include <cstddef>
#include <filesystem>
#include <fstream>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace Engine {

// One file of named pictures, texts and templates. It holds data, never code:
//
//   TilvaneBundle1 <CRC-32 of everything below this line>
//   <size in bytes> <name>      one line for each item
//   <an empty line>
//   <the items' bytes, in the order of their lines>
class Bundle {
 public:
  using Items = std::map<std::string, std::string>;  // the bytes by name

  // The bytes of a bundle. Throws std::invalid_argument for a name that is empty or has a line break.
  static std::string Write(const Items& items);

  // Both throw std::runtime_error for anything but a whole bundle.
  static std::shared_ptr<const Bundle> FromBytes(std::string bytes);
  // Keeps only the index in memory, and the file open.
  static std::shared_ptr<const Bundle> FromFile(const std::filesystem::path& path);

  bool Has(std::string_view name) const { return _index.contains(name); }
  std::vector<std::string> Names() const;

  // Empty when the name is unknown or the file can't be read. For one thread at a time.
  std::string Read(std::string_view name) const;

  // The whole bundle; empty when it was opened from a file.
  const std::string& Bytes() const { return _bytes; }

 private:
  struct Place {
    std::size_t offset, size;
  };

  void ReadIndex(std::string_view bytes);

  std::map<std::string, Place, std::less<>> _index;
  std::string _bytes;
  mutable std::ifstream _file;
};

}  // namespace Engine
