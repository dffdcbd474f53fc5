/*
 * Plain records of the configuration, passed to the codec through the RECORD_FIELDS lists.
 * ContentDataConfig keeps a list of library and map names for each kind of level, and an
 * alternative list for the default kind alone.
 */
#pragma once

#include <string>
#include <vector>

#include "Modules/Records/Codec.h"

// Where levels, pictures and other assets come from.
namespace Tilvane::Config {

// The two names are a pair: levels need both texts to be playable.
struct ContentConfigElement {
  std::string library;
  std::string map;
  RECORD_FIELDS(library, map)
};

struct ContentDataConfig {
  int levelsToUpdateData = 0;  // won levels between two updates
  bool enableSwitchingToAlternative = false;
  std::vector<ContentConfigElement> defaultContent;
  std::vector<ContentConfigElement> defaultContentAlternative;
  std::vector<ContentConfigElement> dailyContent;
  std::vector<ContentConfigElement> eventContent;
  std::vector<ContentConfigElement> pictureContent;
  std::vector<std::string> iconsContent;
  RECORD_FIELDS(levelsToUpdateData, enableSwitchingToAlternative, defaultContent, defaultContentAlternative,
                dailyContent, eventContent, pictureContent, iconsContent)
};

struct RemoteUri {
  std::string assetsUrl;
  RECORD_FIELDS(assetsUrl)
};

struct ExampleDynamicAssetConfig {
  std::string variant;
  std::string assetKey;
  RECORD_FIELDS(variant, assetKey)
};

}  // namespace Tilvane::Config
