#pragma once

#include <algorithm>
#include <string>
#include <string_view>
#include <vector>

#include "Features/Common/Config/ConfigProviders.h"
#include "Features/Common/Localization/LocalizationGlobal.h"
#include "Features/Common/Logging/Logger.h"

namespace Tilvane {

// Whether the settings per segment apply in the player's language.
inline bool IsSegmentationEnabled(const SegmentationConfigProvider& config) {
  return config.Config().IsEnabledFor(LocalizationGlobal::CurrentLocaleUpper());
}

// A feature's settings for a segment. A segment that isn't listed gets the first entry; null without a
// segment or without entries. The log names the feature.
template <class Info>
const Info* FindSegmentedInfo(const std::vector<Info>& infos, const std::string& segmentId,
                              std::string_view feature) {
  Velmora::ILogger& logger = Logger();
  if (segmentId.empty()) {
    logger.Debug("The segment id is not set for this Player. Returns null;");
    return nullptr;
  }
  if (infos.empty()) {
    logger.Debug("Error while getting {0} segmented info list. The list is null or empty.", feature);
    return nullptr;
  }
  const auto found = std::ranges::find(infos, segmentId, &Info::segmentationId);
  if (found != infos.end()) return &*found;
  logger.Debug("Couldn't find {0} segmented info list with id {1}. Returns first.", feature, segmentId);
  return &infos.front();
}

}  // namespace Tilvane
