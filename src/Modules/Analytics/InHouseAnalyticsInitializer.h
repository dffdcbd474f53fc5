#pragma once

#include <string>

namespace Velmora {

// Given once, at start-up.
struct BaseParams {
  std::string appsflyerId;
  int sessionId = 0;
};

// May change during a run.
struct RuntimeParams {
  std::string configHash;
};

// Receives what the in-house destination attaches to every event. The calls may come in any order.
class IInHouseAnalyticsInitializer {
 public:
  virtual ~IInHouseAnalyticsInitializer() = default;

  virtual void Initialize(const BaseParams& params) = 0;
  virtual void ConfigureParams(const RuntimeParams& params) = 0;
};

// For the deletion of the player's data.
class IInHouseAnalyticsCleaner {
 public:
  virtual ~IInHouseAnalyticsCleaner() = default;

  // Cancels the running upload and forgets every event, in memory and on the disk. For the rest of the run
  // none is recorded. Throws std::filesystem::filesystem_error when a file can't be deleted.
  virtual void Clear() = 0;
};

}  // namespace Velmora
