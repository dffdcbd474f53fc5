#pragma once

#include <functional>

#include "Engine/Async/Task.h"
#include "Modules/InHouseAnalytics/InHouseFileProvider.h"

namespace Engine {
class Loop;
}

namespace Velmora {

// Runs the rewriting of a batch file away from the frames. Tests replace it to make their runs repeatable.
class BatchWorker {
 public:
  explicit BatchWorker(Engine::Loop& loop) : _loop(loop) {}
  virtual ~BatchWorker() = default;

  virtual Engine::Task<> Run(std::function<void()> job);

 private:
  Engine::Loop& _loop;
};

// The store that owns the events from their recording until the server has accepted them. They pass from an
// unbounded pool through a bounded buffer into the files, so the files hold the oldest.
//
// AddEvent is for any thread, the rest for the main thread. File errors are thrown and lose no event.
class InHouseBatchesProvider {
 public:
  InHouseBatchesProvider(const std::filesystem::path& dataFolder, const InHouseAnalyticsSettings& settings,
                         std::unique_ptr<BatchDisk> disk, BatchWorker& worker, ModuleLogger logger);

  void Initialize() { _files->Initialize(); }

  // --- Adding ---
  void AddEvent(PoolEventInfo event);
  void FetchEventsFromQueue(bool isAuthorized);  // fills the buffer from the pool

  // --- Writing out ---
  void CacheBatches() { _files->CacheBatches(_buffer); }
  void CacheBufferAndPool();

  // --- Uploading ---
  // The oldest events, from the files or else from the buffer.
  SendingBatchesInfo GetBatch();

  // Removes the batch with its unreadable lines. If this throws, they are still not offered again in this
  // run, and the next call tries once more.
  Engine::Task<> RemoveBatches(const SendingBatchesInfo& batch);

  // Forgets every event and deletes the folder. The store then stays closed.
  void Clear();

  // --- These touch no file ---
  bool IsBufferFull(bool isAuthorized) const { return _buffer.size() >= Capacity(isAuthorized); }
  bool HasPooledEvents() const;
  bool HasEventsInMemory() const { return !_buffer.empty() || HasPooledEvents(); }
  bool HasBatch() const { return !_buffer.empty() || !_files->IsEmpty(); }

 private:
  static constexpr const char* LogTag = "InHouseBatchesProvider";

  std::size_t Capacity(bool isAuthorized) const;
  void FillBuffer(std::size_t capacity);

  const InHouseAnalyticsSettings _settings;
  BatchWorker& _worker;
  ModuleLogger _logger;
  std::shared_ptr<InHouseFileProvider> _files;  // shared with a removal that is still running
  std::deque<EventInfo> _buffer;

  mutable std::mutex _poolMutex;
  std::deque<PoolEventInfo> _pool;
  bool _isClosed = false;
};

}  // namespace Velmora
