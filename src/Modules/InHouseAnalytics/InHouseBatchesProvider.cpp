/*
 * Hands events on from the pool to the buffer and from there to the files. The pool has its own
 * mutex, as any thread may add to it, and the file provider locks itself, as a removal runs on the
 * worker. GetBatch only offers events; they stay in place until RemoveBatches is called for them
 * after the upload.
 */
#include "Modules/InHouseAnalytics/InHouseBatchesProvider.h"

#include <limits>

#include "Engine/Loop/Loop.h"

namespace Velmora {

Engine::Task<> BatchWorker::Run(std::function<void()> job) { return _loop.OnWorker(std::move(job)); }

InHouseBatchesProvider::InHouseBatchesProvider(const std::filesystem::path& dataFolder,
                                               const InHouseAnalyticsSettings& settings,
                                               std::unique_ptr<BatchDisk> disk, BatchWorker& worker,
                                               ModuleLogger logger)
    : _settings(settings),
      _worker(worker),
      _logger(logger),
      _files(std::make_shared<InHouseFileProvider>(dataFolder, settings, std::move(disk), logger)) {}

void InHouseBatchesProvider::AddEvent(PoolEventInfo event) {
  const std::scoped_lock lock(_poolMutex);
  if (!_isClosed) _pool.push_back(std::move(event));
}

bool InHouseBatchesProvider::HasPooledEvents() const {
  const std::scoped_lock lock(_poolMutex);
  return !_pool.empty();
}

std::size_t InHouseBatchesProvider::Capacity(bool isAuthorized) const {
  return isAuthorized ? _settings.maxEventsBufferSize : _settings.nonAuthorizedMaxEventsBufferSize;
}

void InHouseBatchesProvider::FetchEventsFromQueue(bool isAuthorized) { FillBuffer(Capacity(isAuthorized)); }

void InHouseBatchesProvider::FillBuffer(std::size_t capacity) {
  const std::scoped_lock lock(_poolMutex);
  // The capacity may shrink below what the buffer holds. With 20 events and a capacity of 5 after
  // a logout, nothing is moved and nothing is dropped.
  for (; _buffer.size() < capacity && !_pool.empty(); _pool.pop_front()) {
    _buffer.push_back(std::move(_pool.front()).ConstructEventInfo());
  }
}

// If the write throws, the events not yet written stay in the buffer, which may then hold more
// than its capacity.
void InHouseBatchesProvider::CacheBufferAndPool() {
  FillBuffer(std::numeric_limits<std::size_t>::max());
  CacheBatches();
}

SendingBatchesInfo InHouseBatchesProvider::GetBatch() {
  SendingBatchesInfo batch = _files->LoadEventsFromFileToList(_settings.eventCacheSendSize);
  if (!batch.batches.empty()) {
    _logger.Information("{0} Loaded {1} events from file", LogTag, batch.batches.size());
  } else if (!batch.corruptedBatches.empty()) {
    // Unreadable lines are returned without events from the buffer, so that they are removed
    // without an upload.
    _logger.Information("{0} Remove corrupted events {1}", LogTag, batch.corruptedBatches.size());
  } else if (!_buffer.empty()) {
    batch.source = BatchesSource::Buffer;
    std::copy_n(_buffer.begin(), std::min(_settings.eventCacheSendSize, _buffer.size()),
                std::back_inserter(batch.batches));
    _logger.Information("{0} Loaded {1} events from the buffer", LogTag, batch.batches.size());
  }
  return batch;
}

Engine::Task<> InHouseBatchesProvider::RemoveBatches(const SendingBatchesInfo& batch) {
  // By UUID, because the buffer may have been written out since the batch was taken.
  for (const EventInfo& event : batch.batches) {
    // Comparing the front is enough, since a batch from the buffer is its beginning in the same
    // order. Events that have left the buffer simply don't match.
    if (!_buffer.empty() && _buffer.front().uuid == event.uuid) _buffer.pop_front();
  }
  // The mark is set in memory before any file work, so the next load skips these lines even if the
  // rewrite fails.
  _files->MarkForRemoval(batch);
  if (_files->HasMarkedLines()) co_await _worker.Run([files = _files] { files->RemoveBatchFromFile(); });
}

void InHouseBatchesProvider::Clear() {
  {
    // Held for the pool only, so that a thread recording an event doesn't wait for the deletion of
    // the folder.
    const std::scoped_lock lock(_poolMutex);
    _isClosed = true;
    _pool.clear();
  }
  _buffer.clear();
  _files->Clear();
}

}  // namespace Velmora
