#pragma once

#include <string>

#include "Modules/Ads/AdsService.h"

namespace Velmora {

struct AdsSettings;

// The load state of each format. It only informs: whether an ad can be shown is the element's IsReady.
class AdsStatesService {
 public:
  AdsStates State(AdElementType type) const { return _states[type]; }

  void SetState(AdElementType type, AdsStates state) { _states[type] = state; }
  void SetAll(AdsStates state) { _states = {state, state, state}; }
  void SetFloorState(AdElementType type, std::size_t floorIndex);  // 0 is the highest floor

 private:
  PerFormat<AdsStates> _states;
};

// Readable names of ad units: "Tilvane Android Rewarded Mid Floor".
class AdUnitNameBuilder {
 public:
  explicit AdUnitNameBuilder(const AdsSettings& settings);

  std::string BuildAdUnitName(AdElementType type) const;
  void SetFloorName(AdElementType type, std::size_t floorIndex);  // below the third floor the name stays

 private:
  std::string _nameWithPlatform;
  PerFormat<std::string> _floorNames;
};

}  // namespace Velmora
