#pragma once

#include "Modules/Ads/AdsService.h"
#include "Modules/Ads/AdsSettings.h"

namespace Velmora {

// The way of the full-screen formats to the mediation SDK: through the optimization layer, or straight.
struct AdRoute {
  // Null on the straight route.
  IOptimizationLayer* Layer() const { return settings.usesOptimizationLayer ? &layer : nullptr; }

  IFullScreenAds& Ads(AdElementType type) const { return Layer() ? layer.Logic(type) : sdk.FullScreen(type); }

  // Whether the layer chooses the units itself, in place of floors. Without its app id it can't.
  bool IsOptimizationActive(const AdsFloorLogicConfig& config) const {
    return Layer() && !settings.NeftaAppId().empty() && config.enableMediationOptimization;
  }

  const AdsSettings& settings;
  IMediationSdk& sdk;
  IOptimizationLayer& layer;
};

}  // namespace Velmora
