#pragma once

#include <string>
#include <vector>

#include "Modules/Records/Codec.h"

// The extra game modes.
namespace Tilvane::Config {

struct DailyChallengesData {
  bool enabled = false;
  int maxReviewableMonths = 0;
  std::vector<std::string> locale;
  bool isAdsOnForMissedDays = false;

  void Fields(auto& field) {
    field("enabled", enabled);
    field("max_reviewable_months", maxReviewableMonths);
    field("locale", locale);
    field("isAdsOnForMissedDays", isAdsOnForMissedDays);
  }
};

struct PictureLevelsData {
  bool pictureModeEnabled = false;
  std::vector<std::string> locale;
  int activateAfterLevel = 0;
  bool timerEnabled = false;
  int hintTimeInSeconds = 0;  // how long a hint freezes the countdown
  int hintCount = 0;          // hints of a new player
  int hintPerRV = 0;
  RECORD_FIELDS(pictureModeEnabled, locale, activateAfterLevel, timerEnabled, hintTimeInSeconds, hintCount,
                hintPerRV)
};

// The one extra mode that the menu offers.
struct GenericGameModesData {
  bool enabled = false;
  std::vector<std::string> locale;
  std::string activeModeName;  // "Trivia" or "Picture"
  RECORD_FIELDS(enabled, locale, activeModeName)
};

struct TriviaModeData {
  bool enabled = false;
  int healthAmount = 0;
  bool hintEnabled = false;
  RECORD_FIELDS(enabled, healthAmount, hintEnabled)
};

}  // namespace Tilvane::Config
