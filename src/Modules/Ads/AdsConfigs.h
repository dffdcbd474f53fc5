/*
 * Describes ad unit ids and floor tuning as plain records that the codec can fill. The ids are
 * nested by floor type, then by platform, then by ad format, while the tuning is split by format
 * alone.
 */
#pragma once

#include <string>
#include <vector>

#include "Modules/Records/Codec.h"

// The remote configuration of the ads module.
namespace Velmora {

enum class FloorType { NoFloor, Levels, Control, Dynamic, DynamicV3 };

struct DynamicAdUnitConfig {
  std::vector<std::string> excludedNetworks;
  std::vector<int> exponentialDelays;  // seconds
  float revenueMultiplier = 0.1f;
  int impTryThreshold = 2;
  // A new field must be named here as well as declared, or the codec doesn't know of it.
  RECORD_FIELDS(excludedNetworks, exponentialDelays, revenueMultiplier, impTryThreshold)
};

struct DynamicConfig {
  DynamicAdUnitConfig interstitial;
  DynamicAdUnitConfig rewarded;
  RECORD_FIELDS(interstitial, rewarded)
};

struct DefaultPlatformConfig {
  std::vector<std::string> rewardedUnitIds;
  std::vector<std::string> interstitialUnitIds;
  std::vector<std::string> bannerUnitIds;
  RECORD_FIELDS(rewardedUnitIds, interstitialUnitIds, bannerUnitIds)
};

// Only the full-screen formats have dynamic units; banner ids appear in the default record alone.
struct DynamicPlatformConfig {
  std::vector<std::string> interstitialDynamicUnitIds;
  std::vector<std::string> rewardedDynamicUnitIds;
  RECORD_FIELDS(interstitialDynamicUnitIds, rewardedDynamicUnitIds)
};

// Keeps a dynamic list and a fallback list for each full-screen format.
struct DualTrackPlatformConfig {
  std::vector<std::string> interstitialDynamic;
  std::vector<std::string> interstitialFallback;
  std::vector<std::string> rewardedDynamic;
  std::vector<std::string> rewardedFallback;
  RECORD_FIELDS(interstitialDynamic, interstitialFallback, rewardedDynamic, rewardedFallback)
};

template <class PlatformConfig>
struct ByPlatform {
  PlatformConfig androidPlatformConfig;
  PlatformConfig iosPlatformConfig;
  RECORD_FIELDS(androidPlatformConfig, iosPlatformConfig)
};

struct AdsUnitIdsConfig {
  ByPlatform<DefaultPlatformConfig> defaultTypeConfig;
  ByPlatform<DynamicPlatformConfig> dynamicTypeConfig;
  ByPlatform<DualTrackPlatformConfig> dualTrackTypeConfig;
  // Has the dual-track shape because its dynamic units come with fallback units too.
  ByPlatform<DualTrackPlatformConfig> dynamicV3TypeConfig;
  RECORD_FIELDS(defaultTypeConfig, dynamicTypeConfig, dualTrackTypeConfig, dynamicV3TypeConfig)
};

}  // namespace Velmora
