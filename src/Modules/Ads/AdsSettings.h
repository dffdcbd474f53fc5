#pragma once

#include <map>
#include <string>
#include <vector>

#include "Modules/Records/Codec.h"
#include "Platform/Ads/MediationSdk.h"
#include "Platform/RuntimePlatform.h"

// What only the build knows: unit ids, keys and the floor server's route. It is read from
// content/config/AdsSettings.json.
namespace Velmora {

// The ad units of one group on one platform.
struct UnitIdList {
  std::vector<std::string> ids;  // the remote configuration may choose among these only
  std::string defaultId;
  RECORD_FIELDS(ids, defaultId)
};

struct PlatformID {
  UnitIdList android, ios;
  RECORD_FIELDS(android, ios)
};

// What a group of ad units is for.
enum class UnitGroup { Default, Dynamic, DynamicV3, DynamicV3Fallback, DualTrackDynamic, DualTrackFallback };

struct PlatformFloorKeys {
  RuntimePlatform platform = RuntimePlatform::Android;
  std::vector<std::string> levelKeys;  // the highest floor first
  std::string controlFloorKey;
  RECORD_FIELDS(platform, levelKeys, controlFloorKey)
};

struct FloorSettings {
  std::vector<PlatformFloorKeys> platformFloorKeys;
  std::vector<int> retrySeconds;  // milliseconds, despite the name
  RECORD_FIELDS(platformFloorKeys, retrySeconds)
};

struct AdFormatSettings {
  std::map<std::string, PlatformID> units;  // by the name of the UnitGroup
  FloorSettings floors;
  RECORD_FIELDS(units, floors)
};

struct NeftaSettings {
  std::string androidAppId, iosAppId;
  RECORD_FIELDS(androidAppId, iosAppId)
};

struct AmazonAdElementInfo {
  AdElementType adElementType = AdElementType::Banner;
  std::string androidId;  // the slot
  bool useCustomAdSize = false;
  int tabletWidth = 0, tabletHeight = 0, width = 0, height = 0;
  RECORD_FIELDS(adElementType, androidId, useCustomAdSize, tabletWidth, tabletHeight, width, height)
};

// The partners get their Android keys on every platform.
struct AmazonAdsSettings {
  std::string androidAppKey;
  std::vector<AmazonAdElementInfo> adElementsSettings;  // the first of a format counts
  RECORD_FIELDS(androidAppKey, adElementsSettings)
};

struct MintegralSettings {
  std::string androidAppId, androidAppKey;
  RECORD_FIELDS(androidAppId, androidAppKey)
};

struct PangleSettings {
  std::string androidAppKey;
  bool isDebugEnabled = false;
  RECORD_FIELDS(androidAppKey, isDebugEnabled)
};

struct AdsSettings {
  const AdFormatSettings& Of(AdElementType type) const;

  // These give the values for `platform`. Every platform but the iPhone has Android's units.
  UnitIdList Units(UnitGroup group, AdElementType type) const;
  // With the default last, unless it is listed.
  std::vector<std::string> GetAllIds(UnitGroup group, AdElementType type) const;
  std::vector<std::string> GetAllDynamicV3Ids(AdElementType type) const;  // the fallback units first
  const PlatformFloorKeys* FloorKeys(AdElementType type) const;           // null without an entry
  const std::string& NeftaAppId() const;

  RuntimePlatform platform = RuntimePlatform::Desktop;  // not in the file

  std::string productName;
  bool usesOptimizationLayer = true;  // else the full-screen formats go straight to the mediation SDK
  bool defaultSelectActiveAds = false, defaultSelectProfitable = false, defaultShowSelectAnalytics = false;
  bool enableFloorLogic = false;
  std::string apiRoute;  // of the floor server
  BannerPosition bannerPosition = BannerPosition::Bottom;
  AdFormatSettings banner, interstitial, rewarded;
  NeftaSettings nefta;
  AmazonAdsSettings amazon;
  MintegralSettings mintegral;
  PangleSettings pangle;
  RECORD_FIELDS(productName, usesOptimizationLayer, defaultSelectActiveAds, defaultSelectProfitable,
                defaultShowSelectAnalytics, enableFloorLogic, apiRoute, bannerPosition, banner, interstitial,
                rewarded, nefta, amazon, mintegral, pangle)
};

// An unreadable text is logged and gives settings without ad units.
AdsSettings ParseAdsSettings(std::string_view json, RuntimePlatform platform);

}  // namespace Velmora
