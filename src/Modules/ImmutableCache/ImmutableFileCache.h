#pragma once

#include <compare>
#include <cstdint>
#include <filesystem>
#include <map>
#include <memory>
#include <stdexcept>
#include <string>
#include <vector>

#include "Engine/Async/Completion.h"
#include "Engine/Async/TaskScope.h"
#include "Engine/Loop/Loop.h"
#include "Modules/ImmutableCache/CacheBucket.h"
#include "Modules/Logging/GlobalLogger.h"

namespace Velmora {

class CacheKeyAlreadyExistsException : public std::runtime_error {
 public:
  explicit CacheKeyAlreadyExistsException(const CacheKey128& key)
      : std::runtime_error("Cache already contains an entry for key: " + key.ToString()), key(key) {}
  const CacheKey128 key;
};

// A persistent cache whose values never change under their key. Writes reach the disk within about a second.
// For features to come: only AssetServiceClient uses it.
class ImmutableFileCache {
 public:
  ImmutableFileCache(Engine::Loop& loop, IGlobalLogger& logger) : _loop(loop), _logger(logger) {}

  // Call it once, first. Drops entries of another version and those written before the given Unix time.
  void Initialize(std::filesystem::path cacheDirectory, std::int16_t version, double validFrom);

  // Null when there is no valid entry.
  Engine::Task<CacheData> Get(CacheKey128 key);

  // Throws CacheKeyAlreadyExistsException.
  Engine::Task<> Set(CacheKey128 key, std::string data);

 private:
  struct Bucket {
    std::shared_ptr<CacheBucket> files;  // shared with the worker thread
    Engine::Completion<> recovered;
    std::vector<CacheRequest> waiting;
  };
  struct Entry {
    CacheData data;  // none until it is read
    CachePlace place;
  };

  // The key's bucket, after its index has been loaded.
  Engine::Task<Bucket*> Recovered(CacheKey128 key);
  Engine::Task<> Recover(Bucket& bucket, std::string name);
  Engine::Task<> KeepWriting();

  Engine::Loop& _loop;
  IGlobalLogger& _logger;
  std::filesystem::path _cacheDirectory;
  std::int16_t _version = 0;
  std::int64_t _validFrom = 0;
  std::map<CacheKey128, Entry> _index;
  std::map<std::uint8_t, Bucket> _buckets;  // by the key's lowest byte
  Engine::TaskScope _work;
};

}  // namespace Velmora
