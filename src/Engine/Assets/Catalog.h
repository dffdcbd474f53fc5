#pragma once

#include <cstddef>
#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "Engine/Core/Signal.h"

namespace Engine {

class Bundle;

// The assets by address: "MainCanvas", "pictures/coin", "sounds/UIClick". An address hides the file's path
// and format, and can't reach a file outside the catalogue. What ships is asked first, then the mounted
// bundles.
class Catalog {
 public:
  struct Entry {
    std::string path;
    std::uint64_t size = 0;
  };

  // Reads the folder's "catalog.txt"; an empty catalogue when there is none.
  explicit Catalog(std::string folder);

  bool Has(std::string_view address) const;

  // The full path of a shipped asset, or empty.
  std::string PathOf(std::string_view address) const;

  // Empty when the address is unknown or the file can't be read. A text in a ".gz" file is unpacked.
  std::string ReadText(std::string_view address) const;
  std::vector<std::byte> ReadBytes(std::string_view address) const;

  // What ships.
  const std::map<std::string, Entry, std::less<>>& Entries() const { return _entries; }

  // Adds the bundle's items, each at the prefix followed by its name, for as long as the handle lives. Of two
  // bundles with one address, the one that was mounted first answers. Mounted items are for the main thread.
  [[nodiscard]] Connection Mount(std::string prefix, std::shared_ptr<const Bundle> bundle);

  // For caches: the handler is called after every mount and unmount, and can ask which addresses it affects.
  using IsAffected = std::function<bool(const std::string& address)>;
  [[nodiscard]] Connection OnChange(std::function<void(const IsAffected&)> handler) const;

 private:
  struct Mounted {
    std::string prefix;
    std::shared_ptr<const Bundle> bundle;
  };
  struct Mounts;

  // Null for an address that ships or is unknown.
  const Mounted* FindMounted(std::string_view address) const;

  std::shared_ptr<Mounts> _mounts;  // shared with the handles, which may outlive the catalogue
  std::string _folder;
  std::map<std::string, Entry, std::less<>> _entries;
};

}  // namespace Engine
