/*
 * Keeps the saved record of the daily puzzles: progress and completion by date, days unlocked by a
 * video, and the gallery rewards for finished months. A won stage enters through
 * UpdateProgressByDate, which passes the date to RegisterDateAsCompleted once the day is complete.
 * That step also stashes the date, which PopStashedDateForAnimation later hands out once. Dates
 * are saved as text keys, so code that compares them has to use the same ToDailyString form.
 */
#include "Features/Modes/Daily/DailyChallengeManager.h"

#include "Features/Common/Localization/LocalizationGlobal.h"
#include "Features/Common/User/UserDataProvider.h"
#include "Features/Meta/Gallery/GalleryHelper.h"
#include "Features/Modes/Daily/DailyDates.h"
#include "Modules/Clock/DateTimeExtensions.h"
#include "Modules/Clock/DateTimeWrapper.h"

namespace Tilvane {

using Velmora::DateTime;

Record::DailyChallengeData& DailyChallengeManager::Persistent() const { return _user.UserData().dailyData; }

void DailyChallengeManager::Save() { _user.Save(); }

bool DailyChallengeManager::IsDailyAvailable() const {
  return IsEnabledForLocale(LocalizationGlobal::CurrentLocaleUpper()) && _user.HasPassed(1);
}

bool DailyChallengeManager::IsEnabledForLocale(const std::string& locale) const {
  return _config.Config().IsEnabledFor(locale);
}

DailyRules DailyChallengeManager::Rules() const {
  return {Persistent(), Velmora::DateTimeWrapper::TodayDaily(), Settings().isAdsOnForMissedDays};
}

int DailyChallengeManager::CalcTotalCompletedLevels() const {
  return static_cast<int>(Persistent().completedDates.size());
}

bool DailyChallengeManager::TryMarkFirstDay(const DateTime& date) {
  if (!Persistent().firstDay.empty()) return false;
  Persistent().firstDay = ToDailyString(date);
  Save();
  return true;
}

void DailyChallengeManager::MarkDateAsAdsUnlocked(const DateTime& date) {
  std::vector<std::string>& unlocked = Persistent().adsUnlockedDays;
  if (std::ranges::count(unlocked, ToDailyString(date)) == 0) unlocked.push_back(ToDailyString(date));
  Save();
}

void DailyChallengeManager::UpdateProgressByDate(const std::string& date, int stage) {
  // The won board's record is replaced, not reset: the level's screen and analytics still share it.
  Record::DailyDayData& day = Persistent().progressByDates[date];
  // Stages count from 0, so winning stage 0 stores 1, the next one to play. The new LevelData
  // drops this record's hold on the won board without changing it for others.
  day = {.date = date, .stage = stage + 1, .levelData = std::make_shared<Record::LevelData>()};
  // Registering may erase this date's entry from the map, so day must not be used after this line.
  if (day.IsCompleted()) RegisterDateAsCompleted(Velmora::ToDailyTime(date));
  Save();
}

bool DailyChallengeManager::RegisterDateAsCompleted(const DateTime& date) {
  Record::DailyChallengeData& record = Persistent();
  const std::string key = ToDailyString(date);
  // The stash is set before the early return, so a date that was already completed is stashed too.
  // That path doesn't save here; UpdateProgressByDate saves after the call.
  record.stashedDateForAnimation = key;
  if (Rules().IsDateCompleted(date)) return false;
  record.completedDates.push_back(key);
  record.progressByDates.erase(key);
  std::erase(record.adsUnlockedDays, key);
  // Rules are fetched again after the date has been added, so that the month check counts it. The
  // result is true only for the date that completes its month.
  const bool isMonthFinished = Rules().IsMonthCompleted(date);
  if (isMonthFinished) _gallery->Unlock(GalleryHelper::GetRewardIdForMonth(date));
  Save();
  return isMonthFinished;
}

std::optional<DateTime> DailyChallengeManager::PopStashedDateForAnimation() {
  // The exchange empties the stash as it reads it, so a second call returns nothing, and Save runs
  // only when there was a date.
  const std::string key = std::exchange(Persistent().stashedDateForAnimation, {});
  if (key.empty()) return {};
  Save();
  return Velmora::ParseDateTime(key, Velmora::DateFormat);
}

void DailyChallengeManager::TryAcquireOldRewards() {
  if (!_gallery->IsEnabled() || !IsDailyAvailable()) return;
  const DailyRules rules = Rules();
  // The 1 includes the current month: from a first date in March to today in May the difference is
  // 2, and 3 months are checked.
  const int monthCount =
      MonthDifference(Velmora::DateTimeWrapper::EarliestAvailableDailyDate(), rules.today) + 1;
  for (int index = 0; index < monthCount; ++index) {
    const DateTime month = FirstDayOfDailyMonth(index);
    const std::string reward = GalleryHelper::GetRewardIdForMonth(month);
    if (!_gallery->HasReward(reward) && rules.IsMonthCompleted(month)) _gallery->Unlock(reward);
  }
  // The exchange returns the old flag, so this line saves only on the first completed check.
  if (!std::exchange(Persistent().hasCheckedOldRewards, true)) Save();
}

}  // namespace Tilvane
