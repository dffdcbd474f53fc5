#include "Engine/Assets/Catalog.h"

#include <fstream>
#include <sstream>

namespace Engine {

namespace {

template <class Content>
Content Read(const std::string& path) {
  std::ifstream file(path, std::ios::binary | std::ios::ate);
  if (!file) return {};
  Content content(static_cast<std::size_t>(file.tellg()), typename Content::value_type{});
  file.seekg(0);
  file.read(reinterpret_cast<char*>(content.data()), static_cast<std::streamsize>(content.size()));
  return file ? content : Content{};
}

}  // namespace

// A line an asset: address, path within the folder, size in bytes, parted by tabs.
Catalog::Catalog(std::string folder) : _folder(std::move(folder)) {
  std::istringstream lines(Read<std::string>(_folder + "/catalog.txt"));
  std::string address, path, size;
  while (std::getline(lines, address, '\t') && std::getline(lines, path, '\t') && std::getline(lines, size)) {
    _entries.emplace_hint(_entries.end(), std::move(address), Entry{std::move(path), std::stoull(size)});
  }
}

std::string Catalog::PathOf(std::string_view address) const {
  const auto found = _entries.find(address);
  return found == _entries.end() ? std::string() : _folder + "/" + found->second.path;
}

std::string Catalog::ReadText(std::string_view address) const { return Read<std::string>(PathOf(address)); }

std::vector<std::byte> Catalog::ReadBytes(std::string_view address) const {
  return Read<std::vector<std::byte>>(PathOf(address));
}

}  // namespace Engine
