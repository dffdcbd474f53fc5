/*
 * Moves recorded events from memory through the store to the backend in one endless coroutine.
 * Recording only stamps an event and puts it into the store. A foreground step then fills the
 * buffer, writes a full one to disk and uploads a batch if somebody is logged in, while a
 * background step writes everything out first. Uploads and disk writes have separate backoffs,
 * which also tell the loop whether a step is worth waking for. Initialize has to be called before
 * anything is sent, since it starts the loop.
 */
#include "Modules/InHouseAnalytics/InHouseAnalyticsElement.h"

#include "Engine/Async/Combine.h"
#include "Engine/Core/Console.h"
#include "Engine/Core/EnumName.h"

namespace Velmora {

using Engine::Task;
using Store = InHouseBatchesProvider;

namespace {

constexpr const char* LogTag = "InHouseAnalyticsElement";

// Not through the module's logger, which is off.
void LogCurrentException() {
  LogWrapperManager::GetLogger().Error("{0} Updating events failed with exception {1}", LogTag,
                                       Engine::Console::Describe(std::current_exception()));
}

}  // namespace

// Members are built in the order of their declaration, so _logger has to stay declared before
// _store, and _loop before the backoffs and _frames.
InHouseAnalyticsElement::InHouseAnalyticsElement(const Services& services,
                                                 const InHouseAnalyticsSettings& settings,
                                                 std::unique_ptr<BatchDisk> disk)
    : _loop(services.loop),
      _listenerCollector(services.listenerCollector),
      _settings(settings),
      _logger(settings.IsVerboseLogging()),
      _store(services.dataFolder.path, settings, std::move(disk), services.worker, _logger),
      _uploader(services.upload),
      _backoff(_loop.WallTime(), settings.retryDelaysMs),
      _diskBackoff(_loop.WallTime(), settings.retryDelaysMs),
      _frames(_loop) {}

// The loop is cancelled first, so that no step works on the store during the last save. TryOnDisk
// matters here, because an exception that leaves a destructor ends the program.
InHouseAnalyticsElement::~InHouseAnalyticsElement() {
  _work.Cancel();
  _logger.Information("{0} UpdatingEvents stopped work. Start saving batch events", LogTag);
  TryOnDisk(&Store::CacheBufferAndPool);
}

// A folder that can't be opened doesn't stop the start: the file provider stays unopened, and the
// next write tries to open it again.
void InHouseAnalyticsElement::Initialize(const BaseParams& params) {
  _events = _listenerCollector.AddListener(*this, ListenerPriorityLevel::Low);
  _stamper.Initialize(params);
  _uploader.Initialize(params);
  TryOnDisk(&Store::Initialize);
  _work.Start(UpdatingEvents());
}

void InHouseAnalyticsElement::Clear() {
  _work.Cancel();
  _store.Clear();
}

// --- Recording ---

void InHouseAnalyticsElement::InternalSendEvent(const std::string& eventName,
                                                const AnalyticsParams& customParams) {
  _store.AddEvent(_stamper.Stamp(eventName, customParams, ResolveCurrentUserId()));
}

// Only the main thread may read the session. The upload fills in an id that is empty.
std::string InHouseAnalyticsElement::ResolveCurrentUserId() const {
  return std::this_thread::get_id() == _mainThread ? _uploader.CurrentUserId() : "";
}

// --- The loop ---

Task<> InHouseAnalyticsElement::UpdatingEvents() {
  while (true) {
    try {
      co_await (_applicationOnBackground ? ProcessBackgroundTick() : ProcessForegroundTick());
    } catch (...) {
      LogCurrentException();
      BackOff();
    }
    // After a failed upload the backoff makes IsUploadDue false, so the loop goes on to the
    // waiting below.
    if (!_applicationOnBackground && IsUploadDue()) {
      co_await _loop.NextFrame();  // a backlog goes up at once, while the phone's radio is awake
      continue;
    }
    while (!HasWork()) co_await _frames.Next();
    // The wait begins with the first event, so that those which follow share its upload.
    co_await _loop.GameTime().Delay(_settings.eventSystemUpdatePeriod / 1000.0);
  }
}

// Says whether a step could get anything done. If the buffer is full and the disk is still in its
// backoff, the answer is false even with events in the pool, because nothing could be moved.
bool InHouseAnalyticsElement::HasWork() const {
  const bool canWrite = _diskBackoff.IsAttemptAllowed();
  if (_applicationOnBackground) return _needBackgroundSend || (canWrite && _store.HasEventsInMemory());
  if (IsUploadDue()) return true;
  return _store.IsBufferFull(_uploader.IsAuthorized()) ? canWrite : _store.HasPooledEvents();
}

bool InHouseAnalyticsElement::IsUploadDue() const {
  return _uploader.IsAuthorized() && _backoff.IsAttemptAllowed() && _store.HasBatch();
}

Task<> InHouseAnalyticsElement::ProcessForegroundTick() {
  // Read once, so that filling the buffer and testing it use the same capacity, by default 5
  // without a login and 50 with one.
  const bool isAuthorized = _uploader.IsAuthorized();
  _store.FetchEventsFromQueue(isAuthorized);
  // Whatever the buffer can't take is written out too, since the next step may be seconds away.
  if (_store.IsBufferFull(isAuthorized) && _diskBackoff.IsAttemptAllowed())
    TryOnDisk(&Store::CacheBufferAndPool);
  if (isAuthorized) co_await TrySendEvents();
}

Task<> InHouseAnalyticsElement::ProcessBackgroundTick() {
  if (_diskBackoff.IsAttemptAllowed()) TryOnDisk(&Store::CacheBufferAndPool);
  // The exchange stands first so that the request is used up even when nobody is logged in.
  // Otherwise HasWork would stay true and the loop would repeat empty steps in the background.
  if (!std::exchange(_needBackgroundSend, false) || !_uploader.IsAuthorized()) co_return;
  _logger.Information("{0} OnBackground send attempt", LogTag);
  co_await TrySendEvents();
}

Task<> InHouseAnalyticsElement::TrySendEvents() {
  if (!_backoff.IsAttemptAllowed()) co_return;
  const SendingBatchesInfo batch = _store.GetBatch();
  if (batch.source == BatchesSource::Empty)
    co_return co_await _store.RemoveBatches(batch);  // unreadable lines

  const ErrorType result = co_await Upload(batch);
  if (result == ErrorType::None) {
    _logger.Information("{0} Events are sent successfully", LogTag);
    // The events leave the store only now. If the removal throws, OnSuccess is skipped and the
    // loop's catch backs off.
    co_await _store.RemoveBatches(batch);
    _backoff.OnSuccess();
  } else if (result == ErrorType::RequestCanceled) {
    // Not counted as a failure, since a move to the background stops an upload too. The batch is
    // still in the store.
    _logger.Information("{0} Send canceled, will retry on next iteration", LogTag);
  } else {
    _logger.Information("{0} Events send error {1}.", LogTag, Engine::NameOf(result));
    BackOff();
  }
}

Task<ErrorType> InHouseAnalyticsElement::Upload(const SendingBatchesInfo& batch) {
  // A stop source stays stopped once it was used, so each upload needs a new one. With the old
  // one, the first upload after a move to the background would be cancelled at once.
  _inFlightSend = {};
  try {
    co_return co_await Engine::WithStop(_inFlightSend.get_token(), _uploader.Upload(batch.batches));
  } catch (const Engine::Cancelled&) {
    co_return ErrorType::RequestCanceled;
  }
}

void InHouseAnalyticsElement::BackOff() {
  TryOnDisk(&Store::CacheBufferAndPool);
  const int delay = _backoff.OnFailure();
  _logger.Information("{0} Backoff scheduled in {1}ms (failure #{2})", LogTag, delay,
                      _backoff.ConsecutiveFailures());
}

// Turns an exception into a longer disk backoff, so callers go on as usual. It doesn't ask the
// backoff for permission: the steps do that themselves, while a pause, a failed upload and the
// destructor write regardless.
void InHouseAnalyticsElement::TryOnDisk(void (Store::*operation)()) {
  try {
    (_store.*operation)();
    _diskBackoff.OnSuccess();
  } catch (...) {
    LogCurrentException();
    _diskBackoff.OnFailure();
  }
}

// --- Pause and focus ---

Task<> InHouseAnalyticsElement::OnPause(bool isPause) {
  _logger.Information("{0} Application pause changed to {1}", LogTag, isPause);
  co_return SetBackground(isPause);
}

Task<> InHouseAnalyticsElement::OnFocus(bool isFocus) {
  _logger.Information("{0} Application focus changed to {1}", LogTag, isFocus);
  co_return SetBackground(!isFocus);
}

// A loss of focus followed by a pause comes here twice with true. Only the first call stops the
// upload and requests a background send, but both write to disk.
void InHouseAnalyticsElement::SetBackground(bool isOnBackground) {
  if (std::exchange(_applicationOnBackground, isOnBackground) != isOnBackground) {
    _needBackgroundSend = isOnBackground && _settings.forceBackgroundSend;
    if (isOnBackground) {
      _inFlightSend.request_stop();
    } else {
      _backoff.OnForegroundResumed();
    }
  }
  // Now, because a phone may run no further step. Also for the pause that follows a loss of focus.
  if (isOnBackground) TryOnDisk(&Store::CacheBufferAndPool);
}

}  // namespace Velmora
