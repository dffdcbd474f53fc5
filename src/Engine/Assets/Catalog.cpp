#include "Engine/Assets/Catalog.h"

#include <algorithm>
#include <fstream>
#include <memory>
#include <sstream>
#include <zlib.h>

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

std::string ReadPacked(const std::string& path) {
  const std::unique_ptr<gzFile_s, decltype(&gzclose)> file(gzopen(path.c_str(), "rb"), gzclose);
  if (!file) return {};
  constexpr int chunk = 256 * 1024;
  std::string text;
  for (int count = chunk; count == chunk;) {
    const std::size_t length = text.size();
    text.resize_and_overwrite(length + chunk, [&](char* bytes, std::size_t) {
      count = gzread(file.get(), bytes + length, chunk);
      return length + std::max(count, 0);
    });
  }
  int error = Z_OK;
  gzerror(file.get(), &error);
  if (error != Z_OK) text.clear();
  return text;
}

}  // namespace

// One line per asset, separated by tabs: address, path within the folder, size in bytes.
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

std::string Catalog::ReadText(std::string_view address) const {
  const std::string path = PathOf(address);
  return path.ends_with(".gz") ? ReadPacked(path) : Read<std::string>(path);
}

std::vector<std::byte> Catalog::ReadBytes(std::string_view address) const {
  return Read<std::vector<std::byte>>(PathOf(address));
}

}  // namespace Engine
