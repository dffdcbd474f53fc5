#pragma once

#include "Features/Common/Config/ConfigProviders.h"

namespace Tilvane {

using Config::GalleryRewardDataItem;
using Config::GalleryRewardType;

// The gallery's switch and its catalogue of rewards. A fetched configuration replaces the entries, so don't
// keep them across a wait.
struct GalleryConfigs : BaseConfigProvider<&RemoteConfigs::galleryData> {
  bool IsEnabled() const { return Config().enabled; }
  const std::vector<GalleryRewardDataItem>& Rewards() const { return Config().rewards; }
  const GalleryRewardDataItem* GetData(std::string_view id) const { return Config().GetData(id); }
};

}  // namespace Tilvane
