#pragma once

#include <limits>
#include <string>
#include <vector>

#include "Modules/Records/Codec.h"
#include "Modules/Tools/AppVersion.h"

// Application-wide settings.
namespace Tilvane::Config {

struct ApplicationData {
  int boosterCount = 0;                   // colour hints of a new player
  int boostersPerAds = 0;                 // colour hints for one rewarded video
  int boosterDefaultWordCount = 0;        // words that a colour hint paints
  int boosterExtraCategoryWordCount = 0;  // the same in the extra-category phase
  int boosterDefaultWordCount_7x5 = 0;    // the same two counts for the 7x5 board
  int boosterExtraCategoryWordCount_7x5 = 0;
  std::string hintType;  // how a colour hint picks them: "standard", "smart" or "limited"
  int timeout = 0;       // seconds away after which coming back leads to the menu; 0: never
  std::vector<std::string> localizationEnable;
  bool contactUsIsEnabled = false;
  bool changeLanguagesIsEnabled = false;
  bool hardLevelsEnabled = false;
  bool levelMapEnabled = false;
  bool skipMenuOnFirstLaunch = false;
  bool categoryHintEnabled = false;
  int categoryHintActivateAfterLevel = 0;
  int categoryHintDefaultCount = 0;  // category-name hints of a new player
  int categoryHintPerAds = 0;
  RECORD_FIELDS(boosterCount, boostersPerAds, boosterDefaultWordCount, boosterExtraCategoryWordCount,
                boosterDefaultWordCount_7x5, boosterExtraCategoryWordCount_7x5, hintType, timeout,
                localizationEnable, contactUsIsEnabled, changeLanguagesIsEnabled, hardLevelsEnabled,
                levelMapEnabled, skipMenuOnFirstLaunch, categoryHintEnabled, categoryHintActivateAfterLevel,
                categoryHintDefaultCount, categoryHintPerAds)
};

struct AppearanceData {
  bool enabled = false;  // the player may change it
  RECORD_FIELDS(enabled)
};

struct FontData {
  bool enabled = false;     // the player may choose a style
  std::string defaultFont;  // "Standard" or "Bold"
  RECORD_FIELDS(enabled, defaultFont)
};

struct RateUsData {
  bool isEnabled = false;
  std::vector<int> levelsCompleted;  // ascending

  static constexpr int Never = std::numeric_limits<int>::max();

  // The number of completed levels at which to ask for a rating again.
  int GetNextRateUs(int lastAsk) const {
    for (const int level : levelsCompleted) {
      if (level > lastAsk) return level;
    }
    return Never;
  }

  void Fields(auto& field) {
    field("_isEnabled", isEnabled);
    field("_levelsCompleted", levelsCompleted);
  }
};

struct VersionAlias : Velmora::AppVersion {
  RECORD_FIELDS(major, minor, patch)
};

struct ForceUpdateData {
  bool enabled = false;
  VersionAlias requiredVersion;
  std::string iosStoreUrl;
  std::string androidStoreUrl;

  void Fields(auto& field) {
    field("enabled", enabled);
    field("required_version", requiredVersion);
    field("ios_store_url", iosStoreUrl);
    field("android_store_url", androidStoreUrl);
  }
};

struct SoftUpdateData : ForceUpdateData {
  int hoursInterval = 0;  // between two prompts

  void Fields(auto& field) {
    ForceUpdateData::Fields(field);
    field("hours_interval", hoursInterval);
  }
};

}  // namespace Tilvane::Config
