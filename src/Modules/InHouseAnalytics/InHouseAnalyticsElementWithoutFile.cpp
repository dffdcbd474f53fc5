/*
 * Queues events in memory and uploads them in batches from one coroutine. Recording threads and
 * the coroutine meet only at the queue, which the mutex guards. Once somebody is logged in, the
 * coroutine takes a batch out and holds it until the server accepts it, then waits a few frames
 * and looks again.
 */
#include "Modules/InHouseAnalytics/InHouseAnalyticsElementWithoutFile.h"

#include <array>

#include "Engine/Core/EnumName.h"

namespace Velmora {

namespace {

constexpr int FrameCount = 3;

// Seconds.
int GetRetryDelayFor(std::size_t retryNumber) {
  constexpr std::array Delays{10, 30, 60, 120};
  // The last delay serves all later retries: for retry number 7 the index is min(7, 3) = 3, which
  // gives 120 seconds.
  return Delays[std::min(retryNumber, Delays.size() - 1)];
}

}  // namespace

void InHouseAnalyticsElementWithoutFile::Initialize(const BaseParams& params) {
  _stamper.Initialize(params);
  _uploader.Initialize(params);
  _work.Start(WaitFramesToSendEventsAsync());
}

// The batch that the coroutine holds is given up with it. _isClosed turns later events away, since
// nothing would send them any more.
void InHouseAnalyticsElementWithoutFile::Clear() {
  _work.Cancel();
  const std::scoped_lock lock(_mutex);
  _isClosed = true;
  _queue.clear();
}

void InHouseAnalyticsElementWithoutFile::InternalSendEvent(const std::string& eventName,
                                                           const AnalyticsParams& customParams) {
  // Stamped before the lock is taken, to hold it briefly. The user id stays empty and is filled in
  // at the upload.
  EventInfo event = _stamper.Stamp(eventName, customParams, /*userId=*/"").ConstructEventInfo();
  const std::scoped_lock lock(_mutex);
  if (_isClosed) return;
  // The newest event is the one dropped. The count runs until an event fits again, which then
  // reports and resets it.
  if (_queue.size() >= _config.BufferSize()) {
    return _logger.Debug(
        "{0} Skip event because pool is full: name {1} with time {2}. Skipped events count {3}", LogTag,
        eventName, event.time, ++_skippedEventsCount);
  }
  _queue.push_back(std::move(event));
  _logger.Debug("{0} Added event to the pool : name {1} with time {2}. Buffer size {3}", LogTag, eventName,
                _queue.back().time, _queue.size());
  if (_skippedEventsCount > 0) {
    _logger.Debug("{0} Skipped events count {1}", LogTag, std::exchange(_skippedEventsCount, 0));
  }
}

Engine::Task<> InHouseAnalyticsElementWithoutFile::WaitFramesToSendEventsAsync() {
  while (true) {
    if (_uploader.IsAuthorized()) {
      std::vector<EventInfo> batch = DequeueToBatchUpTo(_config.MaxBatchSize());
      if (!batch.empty()) co_await SendUntilAccepted(std::move(batch));
    }
    co_await WaitFrames();
  }
}

std::vector<EventInfo> InHouseAnalyticsElementWithoutFile::DequeueToBatchUpTo(std::size_t count) {
  const std::scoped_lock lock(_mutex);
  std::vector<EventInfo> batch;
  for (; batch.size() < count && !_queue.empty(); _queue.pop_front())
    batch.push_back(std::move(_queue.front()));
  return batch;
}

// Takes the batch by value, because its events have left the queue and this coroutine holds them
// across its waits.
Engine::Task<> InHouseAnalyticsElementWithoutFile::SendUntilAccepted(std::vector<EventInfo> batch) {
  _logger.Debug("{0} Added events to the batch : Batch size {1}", LogTag, batch.size());
  for (std::size_t retryNumber = 0;; ++retryNumber) {
    // Checked before each attempt, since the player may have logged out during the delay.
    while (!_uploader.IsAuthorized()) {
      co_await WaitFrames();
      _logger.Debug("{0} User is not authorized.", LogTag);
    }
    const ErrorType result = co_await _uploader.Upload(batch);
    if (result == ErrorType::None) break;
    const int delay = GetRetryDelayFor(retryNumber);
    _logger.Debug("{0} Events send with error {1}.", LogTag, Engine::NameOf(result));
    _logger.Debug("{0} Events send failed; retry number {1} in {2}s (batch={3})", LogTag, retryNumber, delay,
                  batch.size());
    co_await _loop.GameTime().Delay(delay);
  }
  _logger.Debug("{0} Events send successfully: batch size {1}", LogTag, batch.size());
}

Engine::Task<> InHouseAnalyticsElementWithoutFile::WaitFrames() {
  for (int frame = 0; frame < FrameCount; ++frame) co_await _frames.Next();
}

}  // namespace Velmora
