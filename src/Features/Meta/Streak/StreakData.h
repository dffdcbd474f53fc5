#pragma once

namespace Tilvane {

struct StreakUpdateResult {
  bool isFirstActivation = false;
  int previousDay = 0;
  bool isMilestone = false;
  int milestoneReward = 0;
};

enum class StreakPopupMode { StreakUpdated, MilestoneReached, WidgetInactive, WidgetActive };

struct StreakPopupArgs {
  StreakPopupMode mode = StreakPopupMode::StreakUpdated;
  int currentDay = 0;
  int previousDay = 0;
  int nextMilestoneDay = 0;  // 0 when there are no milestones
  int lastClaimedMilestoneDay = 0;
  int milestoneReward = 0;  // paid already
  int hoursUntilReset = 0;
  int levelNumber = 0;
  bool isRandomLevel = false;

  bool IsFromWidget() const {
    return mode == StreakPopupMode::WidgetInactive || mode == StreakPopupMode::WidgetActive;
  }
};

// A win that has counted for the streak, for the popup that follows it.
struct StreakWin {
  bool isFirstActivation = false;
  StreakPopupArgs popup;
};

struct StreakWidgetState {
  int streakDay = 0;
  bool isActiveToday = false;
};

}  // namespace Tilvane
