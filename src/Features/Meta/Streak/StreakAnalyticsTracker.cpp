/*
 * Translates the streak's state and the popup's arguments into analytics data. Describe and the
 * two popup events only build values for others to send, while SendMilestoneReward sends its event
 * itself. The day count is read from the service at the time of the call, so an event built before
 * a win is counted tells the old streak.
 */
#include "Features/Meta/Streak/StreakAnalyticsTracker.h"

#include "Features/Common/Analytics/InLevelAnalyticsSender.h"
#include "Features/Common/User/UserDataProvider.h"
#include "Features/Meta/Streak/StreakService.h"

namespace Tilvane {

using namespace StreakAnalyticsConstants;

StreakAnalyticsDto StreakAnalyticsTracker::Describe() const {
  constexpr int None = StreakAnalyticsDto::BurnedValue;
  const bool isActive = _streak.IsStreakIncreasedToday();
  // A streak won yesterday but not yet today is inactive and still burning: on day 5 it reports 5
  // days with real hours and milestone. A lapsed one reports 0 days, and None for both.
  const bool isBurning = isActive || _streak.CurrentStreakDay() > 0;
  return {.status = isActive ? StreakStatusActive : StreakStatusInactive,
          .days = _streak.CurrentStreakDay(),
          .hoursLeft = isBurning ? StreakService::HoursUntilReset() : None,
          .milestone = isBurning && _streak.NextMilestone() ? _streak.NextMilestoneDay() : None};
}

PopupEvent StreakAnalyticsTracker::TutorialEvent() const {
  // Default arguments have the mode StreakUpdated, so the event gets the placement and type of a
  // popup after a win. Only the status is replaced.
  PopupEvent event = PopupEventOf({});
  event.status = PopupStatusStreakFirst;
  return event;
}

PopupEvent StreakAnalyticsTracker::PopupEventOf(const StreakPopupArgs& args) const {
  // Of the four modes only WidgetInactive reports an inactive streak, because the modes after a
  // win follow a day that has just counted.
  return {.name = PopupNameStreak,
          .placement = args.IsFromWidget() ? AnalyticsConstants::MainKey : AnalyticsConstants::Win,
          .type = args.IsFromWidget() ? AnalyticsConstants::ActionClickKey : AnalyticsConstants::AutoKey,
          .levelNum = _user.LevelNum(),
          .status = args.mode == StreakPopupMode::WidgetInactive ? PopupStatusStreakInactive
                                                                 : PopupStatusStreakActive,
          .streakDays = _streak.CurrentStreakDay()};
}

void StreakAnalyticsTracker::SendMilestoneReward(int addedAmount, int totalBalance) {
  _items.SendGetBooster({.collectedType = ItemSourceStreak,
                         .currentCount = totalBalance,
                         .addedCount = addedAmount,
                         .levelNum = _user.GetLevelNumberByType(LevelType::Default),
                         .placement = PlacementStreakPrize,
                         .itemName = AnalyticsConstants::Coins});
}

}  // namespace Tilvane
