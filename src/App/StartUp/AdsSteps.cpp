/*
 * Turns the remote configuration into settings for the ad services and starts them. FloorsFor
 * reduces the configured floors to those that the platform supports. Initialize passes them on
 * after the unit ids are set and before the ads facade starts, and the rules for selecting ads
 * follow last.
 */
#include "App/StartUp/AdsSteps.h"

namespace Tilvane {

namespace {

using Velmora::FloorType;
using Velmora::RuntimePlatform;

// The desktop has no floors, and Android only the dynamic ones.
Velmora::AdsFloorLogicConfig FloorsFor(const Config::RemoteConfigs& configs, RuntimePlatform platform) {
  const bool isOptimized = configs.adsThirdPartySettings.neftaSetting.enableMediationOptimization;
  const auto& floors = configs.adsFloor;
  // The mediation flag comes from another part of the configuration, so it's kept even where there
  // are no floors.
  if (!floors.isPresent || platform == RuntimePlatform::Desktop)
    return {.enableMediationOptimization = isOptimized};
  const auto supported = [platform](FloorType type) {
    const bool isDynamic = type == FloorType::Dynamic || type == FloorType::DynamicV3;
    // On Android, Dynamic and DynamicV3 pass unchanged and any other type becomes NoFloor. An
    // iPhone keeps whatever is configured.
    return isDynamic || platform == RuntimePlatform::IPhone ? type : FloorType::NoFloor;
  };
  return {.activateFloorLogic = floors.activateFloorLogic,
          .interstitialFloorType = supported(floors.interstitialFloorType),
          .rewardedFloorType = supported(floors.rewardedFloorType),
          .dynamic = floors.dynamic,
          .enableMediationOptimization = isOptimized};
}

}  // namespace

Engine::Task<> AdsInitState::Initialize() {
  for (Velmora::IRevenueTracker* tracker : _services.revenueTrackers) tracker->ProcessTracker();
  _services.dependedNetwork.Initialize();

  const Config::RemoteConfigs& configs = _services.configs.GetConfig().data.configs;
  _services.ads.RuntimeUpdateUnitIds(configs.adsUnitIdsConfig);
  _services.initializer.Init(FloorsFor(configs, _services.platform));
  _services.ads.Init();
  const Config::AdsData& rules = configs.adsData;
  _services.ads.SetAdvertisingSelectionConfig(
      {.selectActiveAds = rules.selectActiveAds,
       .selectProfitable = rules.selectProfitable,
       .showSelectAnalytics = rules.showSelectAnalytics,
       .excludedNetworks = rules.excludedNetworks,
       .isExcludeNetworksLogicActive = rules.isExcludeNetworksLogicActive});
  co_return;
}

}  // namespace Tilvane
