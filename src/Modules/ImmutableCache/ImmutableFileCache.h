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

// Bytes that never change under their key, kept from run to run. They are on the disk within about a second.
class ImmutableFileCache {
 public:
  ImmutableFileCache(Engine::Loop& loop, IGlobalLogger& logger) : _loop(loop), _logger(logger) {}

  // Call it once, before the others. What was set for another version, or before that second since 1970, is
  // gone.
  void Initialize(std::filesystem::path cacheDirectory, std::int16_t version, double validFrom);

  // None where nothing sound is kept.
  Engine::Task<CacheData> Get(CacheKey128 key);

  // Throws CacheKeyAlreadyExistsException.
  Engine::Task<> Set(CacheKey128 key, std::string data);

 private:
  struct Bucket {
    std::shared_ptr<CacheBucket> files;  // a worker may hold on to them for longer
    Engine::Completion<> recovered;
    std::vector<CacheRequest> waiting;
  };
  struct Entry {
    CacheData data;  // none until it is read
    CachePlace place;
  };

  // The key's bucket, once its entries are in the index.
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
