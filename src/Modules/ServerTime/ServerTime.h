#pragma once

#include <cstdint>

#include "Engine/Async/Task.h"

namespace Velmora {

enum class ServerTimeUpdateStatus { Updated, Failed, Cancelled, Stopped };

struct ServerTimeUpdateResult {
  ServerTimeUpdateStatus status;
  std::int64_t serverTimeCs = 0;
};

// The backend's time, advanced by the device's uptime between synchronisations.
class IServerTime {
 public:
  virtual ~IServerTime() = default;

  // Whether a time is known from this launch or an earlier one.
  virtual bool IsCachedTimeAvailable() const = 0;

  // Hundredths of a second since 1970 in UTC; 0 when no time is held.
  virtual std::int64_t GetServerUtcTimeCentiseconds() = 0;

  virtual Engine::Task<ServerTimeUpdateResult> UpdateServerTimeAsync() = 0;
};

}  // namespace Velmora
