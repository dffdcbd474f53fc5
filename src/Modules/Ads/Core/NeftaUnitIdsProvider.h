#pragma once

#include <map>
#include <string>

#include "Modules/Ads/AdsConfigs.h"
#include "Modules/Ads/AdsSettings.h"

namespace Velmora {

// The ad unit in use for each group. The remote configuration chooses it among those that the settings allow.
class NeftaUnitIdsProvider {
 public:
  explicit NeftaUnitIdsProvider(const AdsSettings& settings) : _settings(settings) {}

  // True when any group was updated. A group without an allowed id keeps its unit.
  bool TryApply(const AdsUnitIdsConfig& config);

  // Empty when the group has no unit.
  std::string GetUnitId(UnitGroup group, AdElementType type) const;

 private:
  bool IsSupported(UnitGroup group) const;

  const AdsSettings& _settings;
  std::map<std::pair<UnitGroup, AdElementType>, std::string> _chosen;
};

}  // namespace Velmora
