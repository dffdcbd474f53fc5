/*
 * Holds the saved state of the daily challenges: the progress of each day, and the lists of
 * completed and unlocked days. A day combines its count of won levels with the record of the
 * current level, and derives its progress from the two. Fields passes the stored members and the
 * derived values to the codec.
 */
#pragma once

#include <algorithm>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "Features/Common/User/LevelData.h"

namespace Tilvane::Record {

// One day of the daily challenges: three levels, one after another.
struct DailyDayData {
  static constexpr int TotalStagesNum = 3;

  std::string date;
  int stage = 0;  // levels won
  // May be null, in which case the current level counts as unsolved.
  std::shared_ptr<LevelData> levelData;

  void Fields(auto& field) {
    field("Date", date);
    field("Stage", stage);
    field.Derived("CategoriesProgress", CategoriesProgress());
    field.Derived("CalendarProgress", CalendarProgress());
    field("LevelData", levelData);
    field.Derived("IsCompleted", IsCompleted());
  }

  // The solved share of the current level, from 0 to 1.
  float CategoriesProgress() const {
    // Also keeps the division below from having a zero divisor.
    if (!levelData || levelData->categoryCount < 1) return 0;
    return std::clamp(float(levelData->completedCategoryCountWithoutExtra) / float(levelData->categoryCount),
                      0.f, 1.f);
  }
  // The solved share of the whole day, from 0 to 1.
  float CalendarProgress() const {
    // One level won and half of the next solved gives (0.5 + 1) / 3 = 0.5. The clamp holds the
    // result at 1 when all three are won and level data is still there.
    return std::clamp((CategoriesProgress() + float(stage)) / TotalStagesNum, 0.f, 1.f);
  }
  bool IsCompleted() const { return stage >= TotalStagesNum; }
};

// Days are named as in "01062025".
struct DailyChallengeData {
  bool isIntroductionScreenShown = false;
  bool isIntroductionBannerScreenShown = false;
  bool hasCheckedOldRewards = false;
  std::string firstDay;
  std::vector<std::string> completedDates;
  // The keys sort as text, not by time: "01012026" comes before "02012025".
  std::map<std::string, DailyDayData> progressByDates;
  std::vector<std::string> adsUnlockedDays;
  std::string stashedDateForAnimation;

  void Fields(auto& field) {
    field("introduction_screen_shown", isIntroductionScreenShown);
    field("introduction_banner_screen_shown", isIntroductionBannerScreenShown);
    field("has_checked_old_rewards", hasCheckedOldRewards);
    field.OrNull("first_day", firstDay);
    field("completed_dates", completedDates);
    field("progress_by_dates", progressByDates);
    field("ads_unlocked_dates", adsUnlockedDays);
    field.OrNull("stashed_date_for_animation", stashedDateForAnimation);
  }
};

}  // namespace Tilvane::Record
