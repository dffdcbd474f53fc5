#pragma once

#include "Modules/Ads/AdsService.h"
#include "Modules/Ads/AdsSettings.h"

namespace Velmora {

// Fixes the floor strategy of each full-screen format for the run. Both are NoFloor before Initialize, and
// always while the settings have floors switched off.
class ApplovinFloorService {
 public:
  ApplovinFloorService(const AdsSettings& settings, IMediationSdk& sdk) : _settings(settings), _sdk(sdk) {}

  void Initialize(const AdsFloorLogicConfig& config);
  FloorType FloorTypeOf(AdElementType type) const { return _floorTypes[type]; }

  // Once the SDK has started: keeps it from retrying the strategies' units, which the elements do themselves.
  void SetExtraParams();

  // The units of a strategy; none for NoFloor.
  std::vector<std::string> UnitsOf(FloorType floorType, AdElementType type) const;

 private:
  const AdsSettings& _settings;
  IMediationSdk& _sdk;
  PerFormat<FloorType> _floorTypes;
};

}  // namespace Velmora
