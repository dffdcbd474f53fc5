/*
 * Packs named byte strings into one file behind a checksum and an index, and reads them back. Both
 * ways of opening pass all the bytes through ReadIndex, which rejects a damaged bundle before a
 * caller gets it and notes where each item lies. Read then cuts an item from the kept bytes or
 * seeks to it in the open file.
 */
#include "Engine/Assets/Bundle.h"

#include <charconv>
#include <stdexcept>
#include <zlib.h>

namespace Engine {

namespace {

std::string FirstLineFor(std::string_view rest) {
  const auto checksum = crc32_z(0, reinterpret_cast<const Bytef*>(rest.data()), rest.size());
  return "TilvaneBundle1 " + std::to_string(checksum);
}

void Require(bool condition, const char* fault) {
  if (!condition) throw std::runtime_error(std::string("Not a whole bundle: ") + fault);
}

std::string_view TakeLine(std::string_view& text) {
  const auto end = text.find('\n');
  Require(end != std::string_view::npos, "its index has no end.");
  const std::string_view line = text.substr(0, end);
  text.remove_prefix(end + 1);
  return line;
}

std::string ReadAt(std::ifstream& file, std::size_t offset, std::size_t size) {
  std::string bytes(size, '\0');
  // A failed read leaves its flag set, and later reads on this shared stream would then fail too.
  file.clear();
  file.seekg(static_cast<std::streamoff>(offset));
  if (!file.read(bytes.data(), static_cast<std::streamsize>(size))) bytes.clear();
  return bytes;
}

}  // namespace

std::string Bundle::Write(const Items& items) {
  std::string rest;
  for (const auto& [name, bytes] : items) {
    if (name.empty() || name.contains('\n')) throw std::invalid_argument("\"" + name + "\" is no name.");
    rest += std::to_string(bytes.size()) + ' ' + name + '\n';
  }
  rest += '\n';
  // Walks the map in the same order as the index above, because the index holds sizes but no
  // offsets.
  for (const auto& [name, bytes] : items) rest += bytes;
  return FirstLineFor(rest) + '\n' + rest;
}

std::shared_ptr<const Bundle> Bundle::FromBytes(std::string bytes) {
  const auto bundle = std::make_shared<Bundle>();
  // Comes before the move because it reads through a view. The index keeps copied names and plain
  // offsets, so nothing points into the old string.
  bundle->ReadIndex(bytes);
  bundle->_bytes = std::move(bytes);
  return bundle;
}

std::shared_ptr<const Bundle> Bundle::FromFile(const std::filesystem::path& path) {
  const auto bundle = std::make_shared<Bundle>();
  bundle->_file.open(path, std::ios::binary);
  const std::size_t size = std::filesystem::file_size(path);
  const std::string bytes = ReadAt(bundle->_file, 0, size);
  if (bytes.size() != size) {
    throw std::filesystem::filesystem_error("cannot read", path, std::make_error_code(std::errc::io_error));
  }
  bundle->ReadIndex(bytes);
  return bundle;
}

void Bundle::ReadIndex(std::string_view bytes) {
  std::string_view rest = bytes;
  const std::string_view firstLine = TakeLine(rest);
  Require(firstLine == FirstLineFor(rest), "its checksum is wrong.");

  std::size_t total = 0;
  for (std::string_view line; !(line = TakeLine(rest)).empty();) {
    std::size_t size = 0;
    const auto [end, error] = std::from_chars(line.data(), line.data() + line.size(), size);
    line.remove_prefix(static_cast<std::size_t>(end - line.data()));
    Require(error == std::errc() && line.size() > 1 && line.front() == ' ', "its index is malformed.");
    // The total never exceeds the bundle's size, so this subtraction can't wrap, while adding a
    // huge size to the total could.
    Require(size <= bytes.size() - total, "an item lies outside of it.");
    Require(_index.emplace(line.substr(1), Place{total, size}).second, "two items have one name.");
    total += size;
  }
  Require(total == rest.size(), "its items don't fill it.");
  // Places counted from the first item until now. In 48 bytes with items of 3 and 5, the header
  // takes 40, so 0 and 3 become 40 and 43.
  for (auto& [name, place] : _index) place.offset += bytes.size() - rest.size();
}

std::vector<std::string> Bundle::Names() const {
  std::vector<std::string> names;
  for (const auto& [name, place] : _index) names.push_back(name);
  return names;
}

std::string Bundle::Read(std::string_view name) const {
  const auto found = _index.find(name);
  if (found == _index.end()) return {};
  const auto [offset, size] = found->second;
  return _bytes.empty() ? ReadAt(_file, offset, size) : _bytes.substr(offset, size);
}

}  // namespace Engine
