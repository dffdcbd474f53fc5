/*
 * Finds assets by address, first among the entries of the folder's list and then in the mounted
 * bundles, and reads them from plain files, gzip files or bundles. FindMounted decides which side
 * answers, and the reading methods follow it. The mounts live in a shared object together with
 * their signal, so a handle can still unmount after the catalogue is gone.
 */
#include "Engine/Assets/Catalog.h"

#include <algorithm>
#include <fstream>
#include <list>
#include <memory>
#include <span>
#include <sstream>
#include <zlib.h>

#include "Engine/Assets/Bundle.h"

namespace Engine {

namespace {

template <class Content>
Content Read(const std::string& path) {
  std::ifstream file(path, std::ios::binary | std::ios::ate);
  if (!file) return {};
  // The file was opened at its end, so the position is its size.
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
  // A full chunk may have more behind it, so the first short one ends the loop: 600 KiB arrives as
  // 256, 256 and 88. A failure gives -1, which adds no length and ends it too.
  for (int count = chunk; count == chunk;) {
    const std::size_t length = text.size();
    text.resize_and_overwrite(length + chunk, [&](char* bytes, std::size_t) {
      count = gzread(file.get(), bytes + length, chunk);
      return length + std::max(count, 0);
    });
  }
  // A file that is cut short can give a short count instead of -1, so the error is asked for
  // separately and the partial text dropped.
  int error = Z_OK;
  gzerror(file.get(), &error);
  if (error != Z_OK) text.clear();
  return text;
}

}  // namespace

struct Catalog::Mounts {
  std::list<Mounted> list;
  Signal<const std::string&> changed;  // with the prefix
};

// One line per asset, separated by tabs: address, path within the folder, size in bytes.
Catalog::Catalog(std::string folder) : _mounts(std::make_shared<Mounts>()), _folder(std::move(folder)) {
  std::istringstream lines(Read<std::string>(_folder + "/catalog.txt"));
  std::string address, path, size;
  while (std::getline(lines, address, '\t') && std::getline(lines, path, '\t') && std::getline(lines, size)) {
    // The hint makes this fast when the lines are sorted. Other orders work too, and of two equal
    // addresses the first stays.
    _entries.emplace_hint(_entries.end(), std::move(address), Entry{std::move(path), std::stoull(size)});
  }
}

bool Catalog::Has(std::string_view address) const {
  return _entries.contains(address) || FindMounted(address);
}

std::string Catalog::PathOf(std::string_view address) const {
  const auto found = _entries.find(address);
  return found == _entries.end() ? std::string() : _folder + "/" + found->second.path;
}

std::string Catalog::ReadText(std::string_view address) const {
  if (const Mounted* mounted = FindMounted(address)) {
    return mounted->bundle->Read(address.substr(mounted->prefix.size()));
  }
  const std::string path = PathOf(address);
  return path.ends_with(".gz") ? ReadPacked(path) : Read<std::string>(path);
}

std::vector<std::byte> Catalog::ReadBytes(std::string_view address) const {
  if (!FindMounted(address)) return Read<std::vector<std::byte>>(PathOf(address));
  const std::string text = ReadText(address);
  const auto bytes = std::as_bytes(std::span(text));
  return {bytes.begin(), bytes.end()};
}

const Catalog::Mounted* Catalog::FindMounted(std::string_view address) const {
  if (_entries.contains(address)) return nullptr;
  const auto found = std::ranges::find_if(_mounts->list, [&](const Mounted& mounted) {
    return address.starts_with(mounted.prefix) && mounted.bundle->Has(address.substr(mounted.prefix.size()));
  });
  return found == _mounts->list.end() ? nullptr : &*found;
}

Connection Catalog::Mount(std::string prefix, std::shared_ptr<const Bundle> bundle) {
  // A list keeps this place valid while other bundles come and go.
  const auto place = _mounts->list.insert(_mounts->list.end(), {prefix, std::move(bundle)});
  _mounts->changed(prefix);
  // The pointer owns nothing; its deleter is the unmounting. It erases first, so that handlers
  // already see the catalogue without the bundle.
  return Connection(std::shared_ptr<void>(&*place, [mounts = _mounts, place, prefix](void*) {
    mounts->list.erase(place);
    mounts->changed(prefix);
  }));
}

Connection Catalog::OnChange(std::function<void(const IsAffected&)> handler) const {
  return _mounts->changed.Subscribe([this, handler = std::move(handler)](const std::string& prefix) {
    // The test refers to the caller's prefix, so a handler must not keep it after the call.
    handler([&](const std::string& address) {
      return address.starts_with(prefix) && !_entries.contains(address);
    });
  });
}

}  // namespace Engine
