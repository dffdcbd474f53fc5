/*
 * Chooses a floor type for interstitial and rewarded ads and translates floor types into ad unit
 * ids. Initialize has to come before SetExtraParams, which reads the chosen types to find the
 * units it configures.
 */
#include "Modules/Ads/Floors/ApplovinFloorService.h"

namespace Velmora {

void ApplovinFloorService::Initialize(const AdsFloorLogicConfig& config) {
  // Settings and configuration must both allow floors; otherwise the types stay untouched.
  if (!_settings.enableFloorLogic || !config.activateFloorLogic) return;
  const auto choose = [this](AdElementType type, FloorType wanted) {
    // Levels and Control take their units from the floor keys. Without keys they would have no
    // units, so NoFloor is chosen instead.
    const bool needsKeys = wanted == FloorType::Levels || wanted == FloorType::Control;
    _floorTypes[type] = needsKeys && !_settings.FloorKeys(type) ? FloorType::NoFloor : wanted;
  };
  choose(AdElementType::Interstitial, config.interstitialFloorType);
  choose(AdElementType::Rewarded, config.rewardedFloorType);
}

void ApplovinFloorService::SetExtraParams() {
  for (const auto type : {AdElementType::Interstitial, AdElementType::Rewarded}) {
    // For NoFloor the list is empty and no parameter is set.
    for (const std::string& unitId : UnitsOf(_floorTypes[type], type)) {
      _sdk.SetUnitParameter(type, unitId, "disable_auto_retries", "true");
    }
  }
}

// Works for the type passed in, which need not be the one chosen for the format.
std::vector<std::string> ApplovinFloorService::UnitsOf(FloorType floorType, AdElementType type) const {
  const PlatformFloorKeys* keys = _settings.FloorKeys(type);
  if (floorType == FloorType::Levels && keys) return keys->levelKeys;
  if (floorType == FloorType::Control && keys) return {keys->controlFloorKey};
  if (floorType == FloorType::Dynamic) return _settings.GetAllIds(UnitGroup::Dynamic, type);
  if (floorType == FloorType::DynamicV3) return _settings.GetAllDynamicV3Ids(type);
  return {};
}

}  // namespace Velmora
