/*
 * Keeps the index of the opened buckets in memory and leaves file work to worker threads. Get and
 * Set first await Recovered, which loads a bucket on its first use. Set makes a value readable at
 * once and queues it; KeepWriting empties the queues in rounds, with a second's pause between
 * them. Initialize must come before both, as it sets the folder and starts the writer.
 */
#include "Modules/ImmutableCache/ImmutableFileCache.h"

#include <cmath>
#include <cstdio>
#include <utility>

namespace Velmora {

namespace {

constexpr const char* LogTag = "[ImmutableFileCache]";

std::int64_t Milliseconds(double seconds) { return std::llround(seconds * 1000); }

}  // namespace

void ImmutableFileCache::Initialize(std::filesystem::path cacheDirectory, std::int16_t version,
                                    double validFrom) {
  if (cacheDirectory.empty()) throw std::invalid_argument("Cache directory path cannot be null or empty.");
  _cacheDirectory = std::move(cacheDirectory);
  _version = version;
  _validFrom = Milliseconds(validFrom);
  // A second call would start a second writer, and two of them could use one CacheBucket at the
  // same time.
  _work.Start(KeepWriting());
}

Engine::Task<CacheData> ImmutableFileCache::Get(CacheKey128 key) {
  Bucket* const bucket = co_await Recovered(key);
  const auto found = _index.find(key);
  if (found == _index.end()) co_return nullptr;
  if (found->second.data) co_return found->second.data;

  // Copied because the index may change during the wait; the iterator is not used after it.
  const CachePlace place = found->second.place;
  CacheData data = co_await _loop.OnWorker([files = bucket->files, place] { return files->Read(place); });
  const auto isUnread = [&](const auto& entry) { return entry.first == key && !entry.second.data; };
  if (data) {
    // From now on the value is served from memory.
    _index[key].data = data;
  } else if (std::erase_if(_index, isUnread) > 0) {  // unless it was set again meanwhile
    _logger.Warning("{0} Data file truncated for key {1}, segment {2}. Invalidating.", LogTag, key.ToString(),
                    place.segmentId);
    // A request without data makes Write list the key as damaged. As the entry has left the index,
    // Set accepts the key again. If two reads fail together, only the first finds the entry and
    // gets here.
    bucket->waiting.push_back({.key = key});
  }
  co_return data;
}

Engine::Task<> ImmutableFileCache::Set(CacheKey128 key, std::string data) {
  Bucket* const bucket = co_await Recovered(key);
  // Nothing suspends between this check and the assignment of the data, so of two concurrent calls
  // for a key exactly one succeeds.
  const auto [entry, isNew] = _index.try_emplace(key);
  if (!isNew) throw CacheKeyAlreadyExistsException(key);
  entry->second.data = std::make_shared<const std::string>(std::move(data));
  bucket->waiting.push_back({key, entry->second.data, Milliseconds(_loop.WallTime().Now())});
}

Engine::Task<ImmutableFileCache::Bucket*> ImmutableFileCache::Recovered(CacheKey128 key) {
  if (_cacheDirectory.empty()) throw std::logic_error("Call Initialize() before use.");
  if (key == CacheKey128()) throw std::invalid_argument("Key should not be empty.");
  // The cast keeps the lowest byte: 0x1234 gives 0x34 and the folder "34".
  const auto number = static_cast<std::uint8_t>(key.u64_0);
  Bucket& bucket = _buckets[number];
  // The first caller sets files before recovery starts, so later callers skip this block and only
  // wait.
  if (!bucket.files) {
    char name[3];
    std::snprintf(name, sizeof name, "%02x", number);
    bucket.files = std::make_shared<CacheBucket>(_cacheDirectory / name, _version);
    _work.Start(Recover(bucket, name));
  }
  co_await bucket.recovered.Wait();
  co_return &bucket;
}

Engine::Task<> ImmutableFileCache::Recover(Bucket& bucket, std::string name) {
  try {
    const auto places = co_await _loop.OnWorker(
        [files = bucket.files, validFrom = _validFrom] { return files->Recover(validFrom); });
    for (const auto& [key, place] : places) _index[key] = {nullptr, place};
  } catch (const std::exception& failure) {
    _logger.Error("{0} Failed to read index for bucket '{1}', starting empty. {2}", LogTag, name,
                  failure.what());
  }
  // Also reached after a failure; otherwise every Get and Set on this bucket would wait for ever.
  bucket.recovered.Set();
}

Engine::Task<> ImmutableFileCache::KeepWriting() {
  while (true) {
    co_await _loop.GameTime().Delay(1);
    for (auto& [number, bucket] : _buckets) {
      // Requests are queued only after recovery, so Write does not overlap with Recover on the
      // same bucket.
      if (bucket.waiting.empty()) continue;
      try {
        // The queue is emptied before the wait, so requests that arrive meanwhile go into the next
        // round. Buckets added during the wait do not invalidate the loop's map iterator.
        co_await _loop.OnWorker(
            [files = bucket.files, requests = std::exchange(bucket.waiting, {})] { files->Write(requests); });
      } catch (const std::exception& failure) {
        _logger.Error("{0} Unexpected error in write consumer, continuing. {1}", LogTag, failure.what());
      }
    }
  }
}

}  // namespace Velmora
