/*
 * Reads the ads settings and answers questions about them for the current platform. The lookups go
 * through Of to the format and then to a unit group or a floor entry, and the id lists are
 * assembled from those groups with their defaults.
 */
#include "Modules/Ads/AdsSettings.h"

#include <algorithm>

#include "Engine/Core/Console.h"
#include "Engine/Core/EnumName.h"

namespace Velmora {

namespace {

void Append(std::vector<std::string>& all, const UnitIdList& units) {
  all.insert(all.end(), units.ids.begin(), units.ids.end());
  // The default is looked for in the whole list, including ids appended earlier, not just in this
  // group.
  if (std::ranges::find(all, units.defaultId) == all.end()) all.push_back(units.defaultId);
}

}  // namespace

const AdFormatSettings& AdsSettings::Of(AdElementType type) const {
  // The order must follow that of PerFormat, or a type would get another format's settings.
  const PerFormat<const AdFormatSettings*> formats{&banner, &interstitial, &rewarded};
  return *formats[type];
}

UnitIdList AdsSettings::Units(UnitGroup group, AdElementType type) const {
  const auto& units = Of(type).units;
  // The key is the enumerator's name as text, so renaming a UnitGroup value also changes the key
  // expected in the settings.
  const auto found = units.find(Engine::NameOf(group));
  if (found == units.end()) return {};
  return platform == RuntimePlatform::IPhone ? found->second.ios : found->second.android;
}

std::vector<std::string> AdsSettings::GetAllIds(UnitGroup group, AdElementType type) const {
  std::vector<std::string> all;
  Append(all, Units(group, type));
  return all;
}

std::vector<std::string> AdsSettings::GetAllDynamicV3Ids(AdElementType type) const {
  std::vector<std::string> all = GetAllIds(UnitGroup::DynamicV3Fallback, type);
  // With fallback ids {a} and default b, then V3 ids {b, c} and default b, the result is a, b, b,
  // c: listed ids may repeat, but the default isn't added again.
  Append(all, Units(UnitGroup::DynamicV3, type));
  return all;
}

const PlatformFloorKeys* AdsSettings::FloorKeys(AdElementType type) const {
  const auto& keys = Of(type).floors.platformFloorKeys;
  // Unlike Units, this doesn't fall back to Android's entry. The pointer leads into these settings
  // and is valid only as long as they are.
  const auto found = std::ranges::find(keys, platform, &PlatformFloorKeys::platform);
  return found == keys.end() ? nullptr : &*found;
}

const std::string& AdsSettings::NeftaAppId() const {
  return platform == RuntimePlatform::IPhone ? nefta.iosAppId : nefta.androidAppId;
}

AdsSettings ParseAdsSettings(std::string_view json, RuntimePlatform platform) {
  AdsSettings settings{.platform = platform};
  if (!FromJson(json, settings))
    Engine::Console::Write(Engine::ConsoleLevel::Error, "The ads settings can't be read.");
  return settings;
}

}  // namespace Velmora
