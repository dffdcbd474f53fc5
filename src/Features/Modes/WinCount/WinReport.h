#pragma once

#include <optional>
#include <string>

#include "Engine/Core/Format.h"
#include "Features/Common/Analytics/LevelAnalyticsData.h"
#include "Features/Meta/Books/BookViewArgs.h"
#include "Features/Meta/Streak/StreakData.h"

namespace Tilvane {

struct WinStats {
  int tierIndex = 0;  // into the configured tiers, and into the coins that levels pay
  int percent = 0;

  std::string ToString() const { return Engine::Fill("WinStats(Tier={0}, Percent={1})", tierIndex, percent); }
};

// What a win has changed. All of it is saved already; the win screen only shows it.
struct WinReport {
  WinStats stats;
  int coins = 0;
  std::optional<int> completedEventPart;
  BookCoverViewArgs book;  // the one that the level has filled; without an id when there was none
  bool isBookCompleted = false;
  std::optional<StreakWin> streak;                    // only for the first win of a day
  std::optional<StreakAnalyticsDto> streakBeforeWin;  // for the level's finish event
  bool isDoubled = false;                             // a video has paid it a second time

  int StreakCoins() const { return streak ? streak->popup.milestoneReward : 0; }
};

}  // namespace Tilvane
