#pragma once

#include <algorithm>

#include "Features/Common/Config/ConfigProviders.h"
#include "Features/Common/Localization/LocalizationService.h"

namespace Tilvane {

// Whether the settings per segment apply in the player's language.
inline bool IsSegmentationEnabled(const SegmentationConfigProvider& config,
                                  const ILocalizationService& localization) {
  return config.Config().enabled &&
         std::ranges::count(config.Config().locale, localization.GetCurrentLocaleUpper()) > 0;
}

}  // namespace Tilvane
