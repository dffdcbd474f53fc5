/*
 * Answers questions about a date from the player's record, which knows days by their daily
 * strings. Completed, unlocked and begun days are found by comparing that text, while the order of
 * days is judged on parsed dates.
 */
#include "Features/Modes/Daily/DailyRules.h"

#include "Modules/Clock/DateTimeExtensions.h"

namespace Tilvane {

using Velmora::DateTime;

bool DailyRules::IsDateCompleted(const DateTime& date) const {
  return std::ranges::find(record.completedDates, ToDailyString(date)) != record.completedDates.end();
}

bool DailyRules::IsMissedDate(const DateTime& date) const {
  if (!isAdsOnForMissedDays || date == today) return false;
  const std::string key = ToDailyString(date);
  if (GetProgressByDate(date) || std::ranges::count(record.adsUnlockedDays, key) > 0 || IsDateCompleted(date))
    return false;
  const auto firstDay = Velmora::ParseDateTime(record.firstDay, Velmora::DateFormat);
  // A first day that can't be parsed leaves no day missed. With 4 May as the first day and 18 May
  // as today, 4 to 17 May can be.
  return firstDay && (date == *firstDay || (date > *firstDay && date < today));
}

bool DailyRules::IsMonthCompleted(const DateTime& date) const {
  return std::ranges::all_of(AllDatesInMonth(date),
                             [this](const DateTime& day) { return IsDateCompleted(day); });
}

const Record::DailyDayData* DailyRules::GetProgressByDate(const DateTime& date) const {
  const auto found = record.progressByDates.find(ToDailyString(date));
  return found == record.progressByDates.end() ? nullptr : &found->second;
}

}  // namespace Tilvane
