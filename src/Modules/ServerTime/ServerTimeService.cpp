/*
 * Runs a server clock from one successful ping plus the device's uptime since then. An update
 * repeats the ping until a plausible time arrives, the retry policy gives up or the update is
 * stopped. A success replaces the pair of server time and uptime and saves it in the preferences.
 * The first read or update restores a saved pair, but only if it stems from the same boot and its
 * uptime is not ahead of the current one.
 */
#include "Modules/ServerTime/ServerTimeService.h"

#include <charconv>

#include "Engine/Assets/Preferences.h"
#include "Engine/Core/EnumName.h"
#include "Engine/Loop/Loop.h"
#include "Modules/Backend/ResponseData.h"

namespace Velmora {

using Engine::Task;

namespace {

constexpr const char* LogTag = "[ServerTimeService]";
constexpr const char* KeyServerTime = "m_st_t";
constexpr const char* KeyUptime = "m_st_u";
constexpr const char* KeyBootId = "m_st_b";

// The end of the year 9999. Later times would overflow the game's dates.
constexpr std::int64_t LatestSeconds = 253'402'300'799;

struct ServerTimeResponse {
  // The value is used as seconds with a fraction, although the key says microtime.
  double unixTime = 0;
  void Fields(auto& field) { field("microtime", unixTime); }
};

// Cuts instead of rounding: 12.349 seconds give 1234. Casting a double that doesn't fit the
// integer is undefined, so a server time has to pass its range check before it comes here.
std::int64_t SecondsToCentiseconds(double seconds) { return static_cast<std::int64_t>(seconds * 100); }

// The whole text must be a number in range: 150 is accepted, while 150x, 0 and -5 are not. When
// the number overflows, from_chars leaves value at 0, so the test for value > 0 rejects that too.
std::optional<std::int64_t> ParseCentiseconds(const std::string& text) {
  std::int64_t value = 0;
  const char* const end = text.data() + text.size();
  const bool isValid =
      std::from_chars(text.data(), end, value).ptr == end && value > 0 && value <= LatestSeconds * 100;
  return isValid ? std::optional(value) : std::nullopt;
}

}  // namespace

std::int64_t ServerTimeService::GetServerUtcTimeCentiseconds() {
  RestoreCacheOnce();
  if (_serverTimeCs < 1) return 0;
  // With a server time of 170000000000 stored at uptime 5000, a call at uptime 8000 gives
  // 170000003000, thirty seconds later. The device's wall clock plays no part, so changing it
  // doesn't move this time.
  return _serverTimeCs + UptimeCs() - _serverRequestTime;
}

std::int64_t ServerTimeService::UptimeCs() const {
  return SecondsToCentiseconds(_services.monotonicUptime.GetTime());
}

// --- Updating ---

Task<ServerTimeUpdateResult> ServerTimeService::UpdateServerTimeAsync(
    std::shared_ptr<IRequestRetryService> retryService) {
  RestoreCacheOnce();
  if (_update.IsRunning()) _logger.Debug("{0} Update already in progress. Awaiting existing task.", LogTag);
  if (!retryService) retryService = std::make_shared<DefaultRetryService>();
  try {
    co_return co_await _update.StartOrJoin(RunOperationAsync(std::move(retryService)));
  } catch (const Engine::Cancelled&) {
    _logger.Debug("{0} Update cancelled.", LogTag);
    co_return {ServerTimeUpdateStatus::Stopped};
  } catch (const std::exception& error) {
    _logger.Debug("{0} Update failed with exception: {1}", LogTag, error.what());
    co_return {ServerTimeUpdateStatus::Failed};
  }
}

void ServerTimeService::StopUpdate() {
  // Without a running update the status is left alone, so a clock that is Synced stays so.
  if (!_update.IsRunning()) return;
  _logger.Debug("{0} StopUpdate called.", LogTag);
  _status = ServerTimeStatus::Stopped;
  _update.Stop();
}

Task<ServerTimeUpdateResult> ServerTimeService::RunOperationAsync(
    std::shared_ptr<IRequestRetryService> retryService) {
  _status = ServerTimeStatus::Updating;
  try {
    const std::int64_t time = co_await UpdateTimeAsync(std::move(retryService));
    const bool isSynced = time > 0;
    _status = isSynced ? ServerTimeStatus::Synced : ServerTimeStatus::Failed;
    // Raised after the pair and the status are set, so a listener that asks for either gets the
    // new values.
    if (isSynced) OnServerTimeSynced(time);
    _logger.Debug("{0} Update finished with status: {1}.", LogTag, Engine::NameOf(_status));
    co_return {isSynced ? ServerTimeUpdateStatus::Updated : ServerTimeUpdateStatus::Failed, time};
  } catch (...) {
    _logger.Error(std::current_exception(), "{0} Update failed.", LogTag);
    _status = ServerTimeStatus::Failed;
    // Passed on so that UpdateServerTimeAsync can tell a cancellation from other errors and choose
    // the result.
    throw;
  }
}

// Returns 0 when the policy gives up.
Task<std::int64_t> ServerTimeService::UpdateTimeAsync(std::shared_ptr<IRequestRetryService> retryService) {
  // Without a server the update fails at once, and the retry policy isn't asked.
  if (!_services.requestBuilder.HasServer()) co_return 0;
  for (int retryNumber = 0;; ++retryNumber) {
    // The policy is copied, not moved, because the loop needs it again after a failed ping.
    const double seconds = co_await SendAsync(retryService);
    // A failed ping arrives as 0 and falls below the lower bound, which is the smallest time that
    // still gives 1 in hundredths. The upper bound also keeps the later cast in range. NaN fails
    // both comparisons and so counts as a failure.
    if (seconds >= 0.01 && seconds <= LatestSeconds) {
      _serverTimeCs = SecondsToCentiseconds(seconds);
      // The uptime when the reply has arrived, not when the request was sent.
      // GetServerUtcTimeCentiseconds counts on from this point.
      _serverRequestTime = UptimeCs();
      SaveCache();
      _logger.Debug("{0} Server time synced: {1} cs, local uptime {2}", LogTag, _serverTimeCs,
                    _serverRequestTime);
      co_return _serverTimeCs;
    }
    // The policy is asked with 0 after the first failed ping, then with 1, and so on. It answers
    // in milliseconds, so 10000 becomes a delay of 10 seconds below.
    const std::optional<int> delay = retryService->RetryAvailable(retryNumber);
    if (!delay) {
      _logger.Error("{0} Server time sync failed. No more retries left.", LogTag);
      co_return 0;
    }
    _logger.Warning("{0} Server time sync failed. Retrying... (retry #{1})", LogTag, retryNumber);
    co_await _services.loop.GameTime().Delay(*delay / 1000.0);
  }
}

// One ping. Returns the server's Unix time in seconds, or 0.
Task<double> ServerTimeService::SendAsync(std::shared_ptr<IRequestRetryService> retryService) {
  AuthorizedHttpRequestData<> ping;
  ping.AddRoute(_settings.configRoute)
      .AddContent({})
      .AddRequestMethod(RequestMethod::Get)
      .AddRetryService(std::move(retryService))
      .AddTimeoutSeconds(_settings.defaultTimeoutSeconds);
  const auto reply = co_await _services.requestService.Request<ResponseData<ServerTimeResponse>>(
      _services.requestBuilder.Build(std::move(ping)));
  // Either the reply or the data inside its envelope can be missing. Both cases give 0, which the
  // caller's range check rejects.
  co_return reply.response&& reply.response->data ? reply.response->data->unixTime : 0;
}

// --- The saved pair. The preferences write themselves at the next frame and log their own failures. ---

void ServerTimeService::RestoreCacheOnce() {
  // Unknown means that no restore has been tried. TryRestoreCache returns other values only, so
  // the preferences are read at most once, and a refused cache is not tried again.
  if (_cachingStatus != ServerTimeCachingStatus::Unknown) return;
  _cachingStatus = TryRestoreCache();
  if (_cachingStatus == ServerTimeCachingStatus::CacheInvalidated) ClearCache();
}

ServerTimeCachingStatus ServerTimeService::TryRestoreCache() {
  const Engine::Preferences& saved = _services.preferences;
  if (!saved.Has(KeyServerTime) || !saved.Has(KeyUptime)) {
    _logger.Debug("{0} Cache miss: no data.", LogTag);
    return ServerTimeCachingStatus::NotCached;
  }
  const auto time = ParseCentiseconds(saved.Get<std::string>(KeyServerTime));
  const auto uptime = ParseCentiseconds(saved.Get<std::string>(KeyUptime));
  if (!time || !uptime) {
    _logger.Warning("{0} Cache parse failed. Clearing.", LogTag);
    return ServerTimeCachingStatus::CacheInvalidated;
  }
  const std::int64_t now = UptimeCs();
  // Uptime starts over at a boot. With 90000 saved and 4000 now, the device must have restarted,
  // and counting on from the saved pair would set the clock back.
  if (now < *uptime) {
    _logger.Warning("{0} Cache invalidated: device uptime {1} < cached {2}. Clearing.", LogTag, now, *uptime);
    return ServerTimeCachingStatus::CacheInvalidated;
  }
  // The uptime alone misses a restart once the device has run longer than before.
  if (saved.Get<std::string>(KeyBootId) != _services.monotonicUptime.GetBootId()) {
    _logger.Warning("{0} Cache invalidated: saved during another boot. Clearing.", LogTag);
    return ServerTimeCachingStatus::CacheInvalidated;
  }
  // Assigned only after all the checks, so a refused cache leaves both fields at 0 and the time
  // reads as unknown.
  _serverTimeCs = *time;
  _serverRequestTime = *uptime;
  _logger.Debug("{0} Cache restored: serverTimeCs={1}, uptimeAtSync={2}, currentUptime={3}.", LogTag, *time,
                *uptime, now);
  return ServerTimeCachingStatus::UsingOldCache;
}

void ServerTimeService::SaveCache() {
  _services.preferences.Set(KeyServerTime, std::to_string(_serverTimeCs));
  _services.preferences.Set(KeyUptime, std::to_string(_serverRequestTime));
  // Saved with the pair because uptimes can be compared only within one boot. TryRestoreCache
  // refuses the pair when this differs.
  _services.preferences.Set(KeyBootId, _services.monotonicUptime.GetBootId());
  _cachingStatus = ServerTimeCachingStatus::UsingNewCache;
}

void ServerTimeService::ClearCache() {
  for (const char* key : {KeyServerTime, KeyUptime, KeyBootId}) _services.preferences.Delete(key);
}

void ServerTimeServiceAssetInstaller::Install(ContainerBuilder& builder) {
  builder.Single<AndroidUptimeProvider>().As<IUptimeProvider>();
  builder
      .Single<ServerTimeService>([settings = settings](Engine::Container& services) {
        return std::make_unique<ServerTimeService>(services.Get<ServerTimeService::Services>(), settings,
                                                   ModuleLogger(settings.verbose));
      })
      .As<IServerTime>();
}

}  // namespace Velmora
