#pragma once

#include <algorithm>
#include <string>
#include <vector>

#include "Features/Common/Config/ConfigProviders.h"
#include "Features/Common/Localization/LocalizationService.h"

namespace Tilvane {

// Whether the settings per segment apply in the player's language.
inline bool IsSegmentationEnabled(const SegmentationConfigProvider& config,
                                  const ILocalizationService& localization) {
  return config.Config().IsEnabledFor(localization.GetCurrentLocaleUpper());
}

// A feature's settings for a segment. A segment that isn't listed gets the first entry; null without a
// segment or without entries.
template <class Info>
const Info* FindSegmentedInfo(const std::vector<Info>& infos, const std::string& segmentId) {
  if (segmentId.empty() || infos.empty()) return nullptr;
  const auto found = std::ranges::find(infos, segmentId, &Info::segmentationId);
  return found != infos.end() ? &*found : &infos.front();
}

}  // namespace Tilvane
