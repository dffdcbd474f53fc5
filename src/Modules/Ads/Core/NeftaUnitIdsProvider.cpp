/*
 * Selects ad unit ids by comparing remotely configured lists with those in the settings. TryApply
 * stores a choice for a pair of group and format, and GetUnitId prefers that choice to the
 * defaults of the settings. Both ask IsSupported, so an unsupported group neither gets a choice
 * nor returns a unit.
 */
#include "Modules/Ads/Core/NeftaUnitIdsProvider.h"

#include <algorithm>

namespace Velmora {

bool NeftaUnitIdsProvider::TryApply(const AdsUnitIdsConfig& config) {
  // Every platform other than IPhone takes the Android configuration. The explicit reference
  // return type avoids copying it.
  const auto forPlatform = [this](const auto& both) -> const auto& {
    return _settings.platform == RuntimePlatform::IPhone ? both.iosPlatformConfig
                                                         : both.androidPlatformConfig;
  };
  const auto& plain = forPlatform(config.defaultTypeConfig);
  const auto& dynamic = forPlatform(config.dynamicTypeConfig);
  const auto& v3 = forPlatform(config.dynamicV3TypeConfig);
  const auto& dual = forPlatform(config.dualTrackTypeConfig);

  using enum UnitGroup;
  using enum AdElementType;
  const struct {
    UnitGroup group;
    AdElementType type;
    // Refers into `config`, so the table must not outlive this call.
    const std::vector<std::string>& remoteIds;
  } groups[] = {
      {Dynamic, Interstitial, dynamic.interstitialDynamicUnitIds},
      {Dynamic, Rewarded, dynamic.rewardedDynamicUnitIds},
      {DynamicV3, Interstitial, v3.interstitialDynamic},
      {DynamicV3, Rewarded, v3.rewardedDynamic},
      {DynamicV3Fallback, Interstitial, v3.interstitialFallback},
      {DynamicV3Fallback, Rewarded, v3.rewardedFallback},
      {Default, Interstitial, plain.interstitialUnitIds},
      {Default, Rewarded, plain.rewardedUnitIds},
      {Default, Banner, plain.bannerUnitIds},
      {DualTrackDynamic, Interstitial, dual.interstitialDynamic},
      {DualTrackFallback, Interstitial, dual.interstitialFallback},
      {DualTrackDynamic, Rewarded, dual.rewardedDynamic},
      {DualTrackFallback, Rewarded, dual.rewardedFallback},
  };

  bool isUpdated = false;
  for (const auto& [group, type, remoteIds] : groups) {
    // Kept as a local because `first` points into it.
    const std::vector<std::string> allowed = _settings.Units(group, type).ids;
    // The order of the settings decides, not the remote one: allowed {a, b, c} with remote {c, b}
    // gives b.
    const auto first = std::ranges::find_first_of(allowed, remoteIds);
    if (!IsSupported(group) || first == allowed.end()) continue;
    _chosen[{group, type}] = *first;
    // Also set when the id is the one already in use, so true does not prove a change.
    isUpdated = true;
  }
  return isUpdated;
}

std::string NeftaUnitIdsProvider::GetUnitId(UnitGroup group, AdElementType type) const {
  if (!IsSupported(group)) return {};
  if (const auto chosen = _chosen.find({group, type}); chosen != _chosen.end()) return chosen->second;
  const UnitIdList units = _settings.Units(group, type);
  // The two dual-track groups ignore defaultId and take the first id of their list; the other
  // groups return defaultId even if it is empty.
  if (group != UnitGroup::DualTrackDynamic && group != UnitGroup::DualTrackFallback) return units.defaultId;
  return units.ids.empty() ? std::string() : units.ids.front();
}

bool NeftaUnitIdsProvider::IsSupported(UnitGroup group) const {
  // Without the optimization layer just Default and Dynamic remain usable.
  return _settings.usesOptimizationLayer || group == UnitGroup::Default || group == UnitGroup::Dynamic;
}

}  // namespace Velmora
