#pragma once

#include <optional>
#include <string>
#include <vector>

#include "Engine/Async/Task.h"
#include "Modules/Ads/AdsConfigs.h"
#include "Platform/Ads/AdElementType.h"

namespace Velmora {

// How far the loading of one format has come.
enum class AdsStates {
  InitializingSDK,
  Initializing,
  Loading,
  LoadingFloorHigh,
  LoadingFloorMid,
  LoadingFloorNo,
  LoadedSuccess,
  LoadedFailed
};

// Where an ad is requested. It travels with the show into the ad reports.
struct AdsShowPayload {
  std::string placement;
  std::string levelId;
  std::string levelType;
  int levelOrder = 0;
  std::string adPlacementType = {};  // "inter" or "reward"; the ad service sets it, callers leave it empty

  bool operator==(const AdsShowPayload&) const = default;
};

inline AdsShowPayload AddPlacementType(AdsShowPayload payload, std::string placementType) {
  payload.adPlacementType = std::move(placementType);
  return payload;
}

struct AdsFloorLogicConfig {
  bool activateFloorLogic = false;
  FloorType interstitialFloorType = FloorType::NoFloor;
  FloorType rewardedFloorType = FloorType::NoFloor;
  std::optional<DynamicConfig> dynamic;
  bool enableMediationOptimization = false;
};

// When an interstitial may be shown in place of a rewarded video.
struct AdsElementsCompareConfig {
  bool selectActiveAds = false;
  bool selectProfitable = false;
  bool showSelectAnalytics = false;
  std::vector<std::string> excludedNetworks;
  bool isExcludeNetworksLogicActive = false;
};

class IAdsInfoUpdateCallback {
 public:
  virtual ~IAdsInfoUpdateCallback() = default;
  virtual void OnEcpmReceived(double ecpm, AdElementType adElementType, const std::string& networkName) = 0;
};

// Loads and shows the three ad formats.
class IAdsService {
 public:
  virtual ~IAdsService() = default;

  virtual bool BannerReady() const = 0;
  virtual bool RewardedReady() const = 0;
  virtual bool InterReady() const = 0;
  virtual AdsStates RewardState() const = 0;
  virtual AdsStates InterState() const = 0;
  virtual AdsStates BannerState() const = 0;

  virtual void Init() = 0;
  virtual void Init(const AdsFloorLogicConfig& floors) = 0;
  virtual void SetCallback(IAdsInfoUpdateCallback& callback) = 0;
  virtual void SetAdvertisingSelectionConfig(const AdsElementsCompareConfig& config) = 0;
  virtual bool RuntimeUpdateUnitIds(const AdsUnitIdsConfig& unitIds) = 0;

  virtual Engine::Task<bool> ShowRewardedVideoAsync(AdsShowPayload payload) = 0;  // the reward was earned
  virtual Engine::Task<bool> ShowInterstitialAsync(AdsShowPayload payload) = 0;   // it was shown
  virtual void ShowBanner() = 0;
  virtual void HideBanner() = 0;
};

}  // namespace Velmora
