#pragma once

#include <compare>
#include <cstdint>
#include <filesystem>
#include <map>
#include <memory>
#include <string>
#include <vector>

namespace Velmora {

struct CacheKey128 {
  std::uint64_t u64_0 = 0;
  std::uint64_t u64_1 = 0;

  auto operator<=>(const CacheKey128&) const = default;
  std::string ToString() const;
};

using CacheData = std::shared_ptr<const std::string>;

// The location of an entry's bytes.
struct CachePlace {
  std::int32_t segmentId = 0;
  std::int64_t offset = 0;
  std::int32_t length = 0;
};

struct CacheRequest {
  CacheKey128 key;
  CacheData data;              // none: the entry is damaged and must not come back
  std::int64_t timestamp = 0;  // milliseconds since 1970 in UTC
};

// One folder of the cache: data files of up to 256 entries, an append-only index of fixed-size records, and
// the keys of damaged entries. Not thread-safe.
class CacheBucket {
 public:
  CacheBucket(std::filesystem::path folder, std::int16_t version)
      : _folder(std::move(folder)), _version(version) {}

  // Returns the valid entries of this version written at or after validFrom, and removes all others.
  std::map<CacheKey128, CachePlace> Recover(std::int64_t validFrom);

  void Write(const std::vector<CacheRequest>& requests);

  // None when the file ends too early.
  CacheData Read(const CachePlace& place) const;

 private:
  std::filesystem::path IndexPath() const { return _folder / "index.dat"; }
  std::filesystem::path DamagedPath() const { return _folder / "index.invalid"; }
  std::filesystem::path SegmentPath(std::int32_t segmentId) const;

  const std::filesystem::path _folder;
  const std::int16_t _version;
  std::int32_t _segmentId = 0;
  int _segmentRecordCount = 0;
};

}  // namespace Velmora
