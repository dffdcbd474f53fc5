#pragma once

#include <cstddef>
#include <cstdint>
#include <map>
#include <string>
#include <string_view>
#include <vector>

namespace Engine {

// The shipped assets by address: "MainCanvas", "pictures/coin", "sounds/UIClick". An address hides the file's
// path and format, and can't reach a file outside the catalogue.
class Catalog {
 public:
  struct Entry {
    std::string path;
    std::uint64_t size = 0;
  };

  // Reads the folder's "catalog.txt"; an empty catalogue when there is none.
  explicit Catalog(std::string folder);

  bool Has(std::string_view address) const { return _entries.contains(address); }

  // The full path, or empty.
  std::string PathOf(std::string_view address) const;

  // Empty when the address is unknown or the file can't be read. A text in a ".gz" file is unpacked.
  std::string ReadText(std::string_view address) const;
  std::vector<std::byte> ReadBytes(std::string_view address) const;

  const std::map<std::string, Entry, std::less<>>& Entries() const { return _entries; }

 private:
  std::string _folder;
  std::map<std::string, Entry, std::less<>> _entries;
};

}  // namespace Engine
