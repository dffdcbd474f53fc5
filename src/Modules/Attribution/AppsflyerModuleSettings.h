#pragma once

#include <algorithm>
#include <string>
#include <vector>

#include "Platform/RuntimePlatform.h"

namespace Velmora {

// The keys belong to a phone's build; the repository holds none.
struct AppsflyerModuleSettings {
  struct PlatformSettings {
    RuntimePlatform platform;
    std::string applicationKey = {}, applicationID = {};
  };

  // Both are empty for a platform without an entry.
  std::string GetKey(RuntimePlatform platform) const { return Of(platform).applicationKey; }
  std::string GetId(RuntimePlatform platform) const { return Of(platform).applicationID; }

  std::vector<PlatformSettings> platformSettings;
  bool isDebugging = false;  // switches the module's log on
  bool isEnableDeeplink = false;

 private:
  PlatformSettings Of(RuntimePlatform platform) const {
    const auto found = std::ranges::find(platformSettings, platform, &PlatformSettings::platform);
    return found == platformSettings.end() ? PlatformSettings{platform} : *found;
  }
};

}  // namespace Velmora
