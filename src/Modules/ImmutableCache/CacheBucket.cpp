/*
 * Stores entries as length-prefixed bytes appended to segment files, and finds them again through
 * fixed-size index records. Recover comes first: it drops invalid records, deletes segments nobody
 * refers to and sets the segment that Write continues. Write appends data and then its index
 * records, and Read fetches one entry by the place that Recover returned.
 */
#include "Modules/ImmutableCache/CacheBucket.h"

#include <algorithm>
#include <bit>
#include <cstdio>
#include <fstream>
#include <tuple>

#include "Engine/Core/Files.h"

namespace Velmora {

namespace fs = std::filesystem;

namespace {

constexpr int MaxRecordsPerSegment = 256;

// The on-disk layout of an index entry.
#pragma pack(push, 1)
struct IndexRecord {
  std::uint64_t key0, key1;  // not a CacheKey128, whose constructor needs an aligned address
  std::int16_t version;
  std::int64_t timestamp;
  std::int32_t segmentId;
  std::int64_t offset;  // of the length that stands before the data
  std::int32_t length;
};
#pragma pack(pop)
// The struct's bytes are the file format: 8 + 8 + 2 + 8 + 4 + 8 + 4 = 42. Changing a field makes
// existing index files unreadable.
static_assert(sizeof(IndexRecord) == 42 && std::endian::native == std::endian::little);

// Whole items only: a crash may have torn the last one.
template <class T>
std::vector<T> ReadItems(const fs::path& file) {
  const std::string bytes = Engine::ReadFile(file).value_or("");
  // The division drops an incomplete tail: 100 bytes hold two records of 42, and the last 16 bytes
  // are ignored.
  std::vector<T> items(bytes.size() / sizeof(T));
  std::copy_n(bytes.data(), items.size() * sizeof(T), reinterpret_cast<char*>(items.data()));
  return items;
}

template <class T>
std::string BytesOf(const T& item) {
  return {reinterpret_cast<const char*>(&item), sizeof item};
}

template <class Items>
std::string BytesOfAll(const Items& items) {
  std::string bytes;
  for (const auto& item : items) bytes += BytesOf(item);
  return bytes;
}

// Returns where the bytes begin.
std::int64_t Append(const fs::path& file, std::string_view bytes) {
  std::ofstream stream;
  stream.exceptions(std::ios::badbit | std::ios::failbit);
  // Opening at the end makes tellp give the file's current size, which is where the appended bytes
  // will start. A failure throws, so Write stops before it indexes data that was not written.
  stream.open(file, std::ios::binary | std::ios::app | std::ios::ate);
  const std::int64_t offset = stream.tellp();
  stream.write(bytes.data(), static_cast<std::streamsize>(bytes.size()));
  stream.close();
  return offset;
}

}  // namespace

std::string CacheKey128::ToString() const {
  // Two numbers of 16 hexadecimal digits and the terminating zero.
  char text[33];
  std::snprintf(text, sizeof text, "%016llx%016llx", static_cast<unsigned long long>(u64_0),
                static_cast<unsigned long long>(u64_1));
  return text;
}

fs::path CacheBucket::SegmentPath(std::int32_t segmentId) const {
  return _folder / ("data" + std::to_string(segmentId) + ".dat");
}

std::map<CacheKey128, CachePlace> CacheBucket::Recover(std::int64_t validFrom) {
  std::map<CacheKey128, CachePlace> entries;
  std::error_code missing;
  const auto indexSize = fs::file_size(IndexPath(), missing);
  if (missing) return entries;

  const auto damaged = ReadItems<CacheKey128>(DamagedPath());
  std::vector<IndexRecord> kept;
  std::map<std::int32_t, int> segments;  // with the number of their records
  for (const IndexRecord& record : ReadItems<IndexRecord>(IndexPath())) {
    const CacheKey128 key{record.key0, record.key1};
    const CachePlace place{record.segmentId, record.offset, record.length};
    if (record.version != _version || record.timestamp < validFrom || place.offset < 0 || place.length < 0 ||
        std::ranges::count(damaged, key) > 0 || !fs::exists(SegmentPath(place.segmentId))) {
      continue;
    }
    kept.push_back(record);
    // A key that was damaged and then written again can have two records. The later one wins, as
    // the index is in order of writing.
    entries[key] = place;
    ++segments[place.segmentId];
  }

  // Rewritten only if a record was dropped or the tail was torn: three kept records make 126
  // bytes, which differs from a file of 130.
  if (kept.size() * sizeof(IndexRecord) != indexSize) Engine::WriteFileSafely(IndexPath(), BytesOfAll(kept));
  // Only after the index has lost the damaged records. The other way round, a crash in between
  // would bring them back.
  fs::remove(DamagedPath());
  for (const auto& file : fs::directory_iterator(_folder)) {
    const auto isOf = [&](const auto& segment) { return file.path() == SegmentPath(segment.first); };
    // Space is freed by whole segments, so the bytes of a dropped entry stay while another record
    // in its segment is kept.
    if (file.path() != IndexPath() && std::ranges::none_of(segments, isOf)) fs::remove(file);
  }
  // The map is ordered, so this is the highest segment in use, with the number of its kept
  // records.
  if (!segments.empty()) std::tie(_segmentId, _segmentRecordCount) = *segments.rbegin();
  return entries;
}

void CacheBucket::Write(const std::vector<CacheRequest>& requests) {
  fs::create_directories(_folder);
  const auto wereDamaged = ReadItems<CacheKey128>(DamagedPath());
  auto damaged = wereDamaged;
  std::vector<IndexRecord> records;
  for (const auto& [key, data, timestamp] : requests) {
    // The last request for a key decides: data takes the key off the damaged list, and a request
    // without data puts it there.
    std::erase(damaged, key);
    if (!data) {
      damaged.push_back(key);
      continue;
    }
    if (_segmentRecordCount == MaxRecordsPerSegment) {
      ++_segmentId;
      _segmentRecordCount = 0;
    }
    const auto length = static_cast<std::int32_t>(data->size());
    // The offset is that of the length, so "abc" takes 4 + 3 bytes and the next entry begins 7
    // bytes further on.
    const auto offset = Append(SegmentPath(_segmentId), BytesOf(length) + *data);
    records.push_back({key.u64_0, key.u64_1, _version, timestamp, _segmentId, offset, length});
    ++_segmentRecordCount;
  }
  if (damaged != wereDamaged) Engine::WriteFileSafely(DamagedPath(), BytesOfAll(damaged));

  // A record that was torn by a crash or a full disk would shift all that follow.
  std::error_code missing;
  const auto indexSize = fs::file_size(IndexPath(), missing);
  // An index of 100 bytes is cut to 84, so the next record starts on a multiple of 42.
  if (!missing) fs::resize_file(IndexPath(), indexSize - indexSize % sizeof(IndexRecord));
  Append(IndexPath(), BytesOfAll(records));
}

CacheData CacheBucket::Read(const CachePlace& place) const {
  constexpr std::int64_t prefix = sizeof place.length;
  std::ifstream stream(SegmentPath(place.segmentId), std::ios::binary | std::ios::ate);
  const std::int64_t size = stream.tellg();
  // If the file can't be opened, size is -1 and the right side is negative, so this returns null
  // as well. The subtraction avoids an overflow that adding to a huge offset from a corrupt index
  // could cause.
  if (place.offset > size - prefix - place.length) return nullptr;
  std::string data(place.length, '\0');
  stream.seekg(place.offset + prefix).read(data.data(), place.length);
  return stream ? std::make_shared<const std::string>(std::move(data)) : nullptr;
}

}  // namespace Velmora
