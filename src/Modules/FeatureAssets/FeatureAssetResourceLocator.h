#pragma once

#include <map>

#include "Modules/AssetService/AssetServiceRecords.h"
#include "Modules/FeatureAssets/Addresses.h"

namespace Velmora {

struct ResourceLocation {
  AssetMetadata bundle;
  std::string internalId;  // the item's name in the bundle
};

// Knows in which bundle the scenes of the loaded variants lie.
class FeatureAssetResourceLocator {
 public:
  void Register(const AssetAddress& address, ResourceLocation location) {
    _locations[address] = std::move(location);
  }

  std::optional<ResourceLocation> Locate(const AssetAddress& address) const {
    const auto found = _locations.find(address);
    return found == _locations.end() ? std::nullopt : std::optional(found->second);
  }

 private:
  std::map<AssetAddress, ResourceLocation> _locations;
};

}  // namespace Velmora
