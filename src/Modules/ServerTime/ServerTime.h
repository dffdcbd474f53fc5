#pragma once

#include <cstdint>
#include <memory>

#include "Engine/Async/Task.h"
#include "Engine/Core/Signal.h"

namespace Velmora {

class IRequestRetryService;

enum class ServerTimeStatus { NotSynced, Updating, Synced, Failed, Stopped };

// The old cache was restored from an earlier launch; the new one comes from this launch.
enum class ServerTimeCachingStatus { Unknown, NotCached, UsingOldCache, UsingNewCache, CacheInvalidated };

enum class ServerTimeUpdateStatus { Updated, Failed, Cancelled, Stopped };

struct ServerTimeUpdateResult {
  ServerTimeUpdateStatus status;
  std::int64_t serverTimeCs = 0;

  bool IsSuccess() const { return status == ServerTimeUpdateStatus::Updated; }
};

// The backend's time, advanced by the device's uptime between synchronisations.
class IServerTime {
 public:
  virtual ~IServerTime() = default;

  virtual ServerTimeStatus Status() const = 0;
  virtual ServerTimeCachingStatus CachingStatus() const = 0;

  // Whether a time is known from this launch or an earlier one.
  bool IsCachedTimeAvailable() const {
    return CachingStatus() == ServerTimeCachingStatus::UsingOldCache ||
           CachingStatus() == ServerTimeCachingStatus::UsingNewCache;
  }

  // Starts an update, or joins the one that is running. It goes on when the caller stops waiting. Without a
  // retry policy it tries every ten seconds until it succeeds.
  virtual Engine::Task<ServerTimeUpdateResult> UpdateServerTimeAsync(
      std::shared_ptr<IRequestRetryService> retryService) = 0;
  virtual void StopUpdate() = 0;

  // Hundredths of a second since 1970 in UTC; 0 when no time is held.
  virtual std::int64_t GetServerUtcTimeCentiseconds() = 0;

  Engine::Signal<std::int64_t> OnServerTimeSynced;
};

}  // namespace Velmora
