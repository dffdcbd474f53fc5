/*
 * Declares the clock that the backend sets and the device's uptime carries on, with its settings,
 * default retry policy and installer. RunOperationAsync keeps the status around UpdateTimeAsync,
 * which repeats SendAsync and saves the result. Reading the time and updating it both restore the
 * saved pair first. The status getters don't, so CachingStatus stays Unknown until one of those
 * two has run.
 */
#pragma once

#include "Engine/Async/SharedTask.h"
#include "Modules/Backend/AuthorizedRequestBuilder.h"
#include "Modules/Di/Installer.h"
#include "Modules/Http/HttpRequestService.h"
#include "Modules/Logging/ModuleLogger.h"
#include "Modules/ServerTime/ServerTime.h"
#include "Platform/UptimeProvider.h"

namespace Engine {
class Preferences;
}

namespace Velmora {

struct ServerTimeSettings {
  std::string configRoute = "api/health/ping";
  int defaultTimeoutSeconds = 5;
  bool verbose = false;
};

// Never gives up.
class DefaultRetryService : public IRequestRetryService {
 public:
  static constexpr int DefaultTimeoutMs = 10000;

  // Ignores the retry number, so an update with this policy goes on until it succeeds, is stopped
  // or throws.
  std::optional<int> RetryAvailable(int) const override { return DefaultTimeoutMs; }
};

// Keeps the server's time together with the uptime at which it arrived. The pair is saved, so later launches
// know the time without a network until the device restarts.
class ServerTimeService : public IServerTime {
 public:
  // The service copies this struct but not the objects behind the references, which must outlive
  // it.
  struct Services {
    IHttpRequestService& requestService;
    const AuthorizedRequestBuilder& requestBuilder;
    const IUptimeProvider& monotonicUptime;
    Engine::Preferences& preferences;
    Engine::Loop& loop;
  };

  ServerTimeService(const Services& services, ServerTimeSettings settings, ModuleLogger logger)
      : _services(services), _settings(std::move(settings)), _logger(logger) {}

  ServerTimeStatus Status() const override { return _status; }
  ServerTimeCachingStatus CachingStatus() const override { return _cachingStatus; }
  Engine::Task<ServerTimeUpdateResult> UpdateServerTimeAsync(
      std::shared_ptr<IRequestRetryService> retryService) override;
  void StopUpdate() override;
  std::int64_t GetServerUtcTimeCentiseconds() override;

 private:
  Engine::Task<ServerTimeUpdateResult> RunOperationAsync(std::shared_ptr<IRequestRetryService> retryService);
  Engine::Task<std::int64_t> UpdateTimeAsync(std::shared_ptr<IRequestRetryService> retryService);
  Engine::Task<double> SendAsync(std::shared_ptr<IRequestRetryService> retryService);
  std::int64_t UptimeCs() const;

  void RestoreCacheOnce();
  ServerTimeCachingStatus TryRestoreCache();
  void SaveCache();
  void ClearCache();

  Services _services;
  ServerTimeSettings _settings;
  ModuleLogger _logger;
  ServerTimeStatus _status = ServerTimeStatus::NotSynced;
  ServerTimeCachingStatus _cachingStatus = ServerTimeCachingStatus::Unknown;
  // 0 while no time is held. It changes together with _serverRequestTime, since neither means
  // anything without the other.
  std::int64_t _serverTimeCs = 0;
  std::int64_t _serverRequestTime = 0;  // the uptime at which _serverTimeCs was valid
  // The last member, so it is destroyed first, while the fields that an update works on still
  // exist.
  Engine::SharedTask<ServerTimeUpdateResult> _update;
};

class ServerTimeServiceAssetInstaller : public SettingsAssetScope {
 public:
  void Install(ContainerBuilder& builder) override;

  ServerTimeSettings settings;
};

}  // namespace Velmora
