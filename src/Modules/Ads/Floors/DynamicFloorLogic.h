#pragma once

#include <functional>
#include <string>

#include "Modules/Ads/AdsConfigs.h"
#include "Modules/Ads/Core/Backoff.h"
#include "Modules/Ads/Floors/DynamicFloorApiService.h"
#include "Platform/Ads/MediationSdk.h"

namespace Engine {
class Preferences;
}

namespace Velmora {

// What the two dynamic strategies share for one format: the floor in force, the counters that go into a
// request for the next one, and the waits between tries.
class DynamicFloorLogic {
 public:
  static constexpr const char* BidFloorKey = "vP9Jf";  // the unit's parameter that carries the floor

  DynamicFloorLogic(AdElementType type, DynamicAdUnitConfig config, Engine::Clock& clock,
                    Engine::Preferences& preferences);

  static bool IsNoFill(const AdErrorInfo& error);
  bool IsSupportNetwork(const std::string& networkName) const;

  // --- The floor in force; empty before the first ---
  const std::string& AdFloor() const { return _adFloor; }
  const std::string& RequestId() const { return _requestId; }
  bool TryTake(const DynamicFloorData& answer);  // false for a failure or an answer without a floor
  void UseFallbackFloor(double revenue);

  // --- Asking for the next ---
  // From the configured number of tries on, a request waits first. False when another one is waiting already.
  Engine::Task<bool> WaitForTurn();
  DynamicFloorRequest MakeRequest(double revenue, const std::string& networkName, const std::string& adUnitId,
                                  bool isInitial) const;

  // --- Counters ---
  int ImpressionNumber() const { return _impressionNumber; }  // displayed on this device, by either strategy
  void LoadImpressionNumber();
  void IncrementImpressionNumberAndSave();
  void IncrementImpressionTry() { ++_impressionTry; }
  void ResetTries();  // an ad has loaded

  Backoff& ErrorRetry() { return _errorRetry; }

 private:
  const AdElementType _type;
  const DynamicAdUnitConfig _config;
  Engine::Preferences& _preferences;
  Backoff _errorRetry, _noFillRetry;
  std::string _adFloor, _requestId;
  int _impressionNumber = 0;
  int _impressionTry = 1;
};

// What DynamicV3 keeps between runs for one format: whether its first-load step (FLI) is over, and the last
// loaded ad from a supported network.
class DynamicV3SavedState {
 public:
  DynamicV3SavedState(AdElementType type, Engine::Preferences& preferences);

  // A device that has counted impressions under the Dynamic strategy skips the first-load step.
  void Load(int impressionNumber);
  void Remember(const AdInfo& ad);  // also ends the first-load step

  bool WasFliShown() const { return _wasFliShown; }
  double Revenue() const { return _revenue; }
  const std::string& NetworkName() const { return _networkName; }

 private:
  Engine::Preferences& _preferences;
  const std::string _fliKey, _revenueKey, _networkNameKey;
  bool _wasFliShown = false;
  double _revenue = 0;
  std::string _networkName;
};

}  // namespace Velmora
