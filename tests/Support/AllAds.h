#pragma once

#include "Engine/Container/Container.h"
#include "Platform/Ads/AdScript.h"

namespace Tilvane {

// Interstitials and the banner fill as they do for a player, and every ad needs the network.
//   Player player({.isOnline = true, .install = UseAllAds});
inline void UseAllAds(Engine::ContainerBuilder& builder) {
  builder.OnBuilt([](Engine::Container& services) {
    auto& script = services.Get<Velmora::AdScript>();
    script.needsNetwork = true;
    script.formats = {};
  });
}

}  // namespace Tilvane
