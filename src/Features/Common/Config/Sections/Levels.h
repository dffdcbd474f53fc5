#pragma once

#include <string>
#include <vector>

#include "Modules/Records/Codec.h"

// Settings of the special kinds of level.
namespace Tilvane::Config {

// Levels against the clock; all times are seconds.
struct TimerData {
  bool isEnabled = false;
  int timePerReward_6x4 = 0;  // more time for a rewarded video
  int timePerReward_7x5 = 0;
  int timePopupAutoRestartTime = 0;

  void Fields(auto& field) {
    field("is_enabled", isEnabled);
    field("time_per_reward_6x4", timePerReward_6x4);
    field("time_per_reward_7x5", timePerReward_7x5);
    field("time_popup_auto_restart_time", timePopupAutoRestartTime);
  }
};

// Tiles with a word on either side.
struct DoubleSidedTilesData {
  bool enabled = false;
  std::vector<std::string> locale;
  bool buttonLabelEnabled = false;
  RECORD_FIELDS(enabled, locale, buttonLabelEnabled)
};

// The balance for the levels of one size.
template <class Balance>
struct LevelsBalance {
  std::string id;  // "6x4"
  std::vector<Balance> balance;
  RECORD_FIELDS(id, balance)
};

// Anagrams: the number of words by level size and category count.
struct AnagramBalance {
  int categoryCount = 0;
  int anagramCount = 0;
  RECORD_FIELDS(categoryCount, anagramCount)
};
using AnagramLevelsBalance = LevelsBalance<AnagramBalance>;
struct AnagramData {
  bool enabled = false;
  std::vector<std::string> locale;
  int boosterAnagramCount = 0;  // hints of a new player
  int boostersPerAds = 0;
  std::vector<AnagramLevelsBalance> levelsBalance;
  RECORD_FIELDS(enabled, locale, boosterAnagramCount, boostersPerAds, levelsBalance)
};

// Words with missing letters: the number of words by level size and category count.
struct BlanksBalance {
  int categoryCount = 0;
  int blanksWordCount = 0;
  RECORD_FIELDS(categoryCount, blanksWordCount)
};
using BlanksLevelsBalance = LevelsBalance<BlanksBalance>;
struct BlanksData {
  bool enabled = false;
  std::vector<std::string> locale;
  int boosterCount = 0;
  int boostersPerAds = 0;
  std::vector<BlanksLevelsBalance> levelsBalance;
  RECORD_FIELDS(enabled, locale, boosterCount, boostersPerAds, levelsBalance)
};

// The win screen's "better than N % of players".
struct WinStatsData {
  struct Tier {
    int rangeLow = 0;
    int rangeHigh = 0;
    RECORD_FIELDS(rangeLow, rangeHigh)
  };

  bool enabled = false;
  std::vector<Tier> tiers;
  std::vector<int> initialTiers;  // the tiers of the player's first wins
  bool levelCompleteViewButtonEnabled = false;
  RECORD_FIELDS(enabled, tiers, initialTiers, levelCompleteViewButtonEnabled)
};

}  // namespace Tilvane::Config
