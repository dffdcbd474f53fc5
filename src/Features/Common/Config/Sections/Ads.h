#pragma once

#include <string>
#include <vector>

#include "Modules/Ads/AdsConfigs.h"

// When advertisements show, and how they are chosen.
namespace Tilvane::Config {

template <class T>
struct ApplovinValue {
  std::string key;  // the value's name on the ad side
  T defaultValue{};

  void Fields(auto& field) {
    field("key", key);
    field("default_value", defaultValue);
  }
};
using ApplovinAdData = ApplovinValue<int>;
using ApplovinAdBooleanData = ApplovinValue<bool>;

// Levels are counted as completed levels, times are seconds.
struct ApplovinData {
  ApplovinAdData adMinimumLevel;  // interstitials from the level after this one
  ApplovinAdData interAdsTimeout;
  ApplovinAdData bannerMinLevel;
  ApplovinAdBooleanData gameplayInterEnabled;  // interstitials within a level
  ApplovinAdBooleanData gameplayAdBreakEnabled;
  ApplovinAdData gameplayInterMinLevel;
  ApplovinAdData gameplayInterInterval;
  ApplovinAdBooleanData interAdsTimeoutSwitcherEnabled;  // the cool-down starts anew in the main menu
  // Interstitials within a level follow swaps instead of completed categories.
  ApplovinAdBooleanData gameplayInterIntervalSwitcherEnabled;

  void Fields(auto& field) {
    field("_ad_minimum_level", adMinimumLevel);
    field("_inter_ads_timeout", interAdsTimeout);
    field("_banner_min_level", bannerMinLevel);
    field("_gameplay_inter_enabled", gameplayInterEnabled);
    field("_gameplay_ad_break_enabled", gameplayAdBreakEnabled);
    field("_gameplay_inter_minLevel", gameplayInterMinLevel);
    field("_gameplay_inter_interval", gameplayInterInterval);
    field("_inter_ads_timeout_switcher_enabled", interAdsTimeoutSwitcherEnabled);
    field("_gameplay_inter_interval_switcher_enabled", gameplayInterIntervalSwitcherEnabled);
  }
};

struct NeftaSetting {
  bool enableMediationOptimization = false;
  RECORD_FIELDS(enableMediationOptimization)
};

struct AdsThirdPartySettings {
  NeftaSetting neftaSetting;
  RECORD_FIELDS(neftaSetting)
};

// Whether an interstitial may take the place of a rewarded video.
struct AdsData {
  bool selectActiveAds = false;
  bool selectProfitable = false;
  bool showSelectAnalytics = false;
  std::vector<std::string> excludedNetworks;
  bool isExcludeNetworksLogicActive = false;
  RECORD_FIELDS(selectActiveAds, selectProfitable, showSelectAnalytics, excludedNetworks,
                isExcludeNetworksLogicActive)
};

// Floor prices.
struct AdsFloorConfig {
  bool activateFloorLogic = false;
  Velmora::FloorType interstitialFloorType = Velmora::FloorType::NoFloor;
  Velmora::FloorType rewardedFloorType = Velmora::FloorType::NoFloor;
  Velmora::DynamicConfig dynamic;
  RECORD_FIELDS(activateFloorLogic, interstitialFloorType, rewardedFloorType, dynamic)
};

}  // namespace Tilvane::Config
