/*
 * Derives the current streak from a saved record and today's date. Reading never changes the
 * record: CurrentStreakDay and LastClaimedMilestoneDay return 0 for a lapsed streak, and the
 * milestone methods build on these two. TryIncreaseStreak writes the day and reports a reached
 * milestone, which stays open until ClaimMilestone marks it. Both save at once.
 */
#include "Features/Meta/Streak/StreakService.h"

#include "Features/Common/Localization/LocalizationService.h"
#include "Features/Common/User/UserDataProvider.h"
#include "Modules/Clock/DateTimeWrapper.h"

namespace Tilvane {

using std::chrono::days;
using Velmora::DateTimeWrapper;

Record::StreakUserData& StreakService::Data() const { return _user.UserData().streakData; }

bool StreakService::IsEnabled() const {
  return _config.Config().IsEnabledFor(_localization.GetCurrentLocaleUpper());
}

bool StreakService::IsActivated() const { return Data().isActivated; }
bool StreakService::IsStreakIncreasedToday() const { return DaysSinceLastWin() == 0; }
int StreakService::CurrentStreakDay() const { return HasLapsed() ? 0 : Data().currentStreakDay; }
int StreakService::LastClaimedMilestoneDay() const {
  return HasLapsed() ? 0 : Data().lastClaimedMilestoneDay;
}

std::optional<Config::StreakMilestoneData> StreakService::NextMilestone() const {
  return _config.GetNextMilestone(LastClaimedMilestoneDay());
}

int StreakService::NextMilestoneDay() const {
  const auto next = NextMilestone();
  return next ? next->day : 0;
}

int StreakService::HoursUntilReset() {
  const Velmora::DateTime now = DateTimeWrapper::Now();
  // Counts to the next local midnight and rounds up. At 21:20 the remaining 2 hours 40 minutes
  // give 3, and the last minute still gives 1, so the result runs from 1 to 24.
  return static_cast<int>(std::chrono::ceil<std::chrono::hours>(now.Date() + days(1) - now).count());
}

// A win dated after today, as after a flight west, counts as yesterday's.
int StreakService::DaysSinceLastWin() const {
  // Both sides are dates without a time, so a win at 23:50 is one day old ten minutes later.
  const auto passed = static_cast<int>((DateTimeWrapper::Today() - Data().lastActiveDate.Date()) / days(1));
  // The value 1 means neither won today nor lapsed, so the next win continues the streak.
  return passed < 0 ? 1 : passed;
}

std::optional<Config::StreakMilestoneData> StreakService::ReachedMilestone() const {
  const auto next = NextMilestone();
  // A day past the milestone counts too. One that was reached on the first day and left unclaimed
  // is found again on the second.
  return next && CurrentStreakDay() >= next->day ? next : std::nullopt;
}

std::optional<StreakUpdateResult> StreakService::TryIncreaseStreak() {
  if (!IsEnabled() || IsStreakIncreasedToday()) return std::nullopt;
  Record::StreakUserData& data = Data();
  StreakUpdateResult result{.isFirstActivation = !data.isActivated, .previousDay = CurrentStreakDay()};
  // The right side is built from the old record before anything is assigned. Writing the new date
  // first would make a lapsed streak look alive: 9 lapsed days must become 1 and not 10, and the
  // claimed milestone must go back to 0.
  data = {.isActivated = true,
          .currentStreakDay = Engine::AddSaturated(CurrentStreakDay(), 1),
          .lastActiveDate = DateTimeWrapper::Now(),
          .lastClaimedMilestoneDay = LastClaimedMilestoneDay()};
  _user.Save();

  // Looks at the record just written, so today's day is included.
  if (const auto milestone = ReachedMilestone()) {
    result.isMilestone = true;
    result.milestoneReward = milestone->reward;
  }
  return result;
}

void StreakService::ClaimMilestone() {
  // Checked anew, so a call without a reached milestone changes nothing. One call claims one
  // milestone at most.
  const auto milestone = ReachedMilestone();
  if (!milestone) return;
  Data().lastClaimedMilestoneDay = milestone->day;
  _user.Save();
}

}  // namespace Tilvane
