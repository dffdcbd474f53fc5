/*
 * Turns the daily rules into one calendar page, giving each day of the month a grid cell, a state
 * and its progress, and keeps the choice of a day. The states are worked out once, in the
 * constructor, so a page must be built again to show later progress.
 */
#include "Features/Modes/Daily/CalendarMonth.h"

#include "Features/Modes/Daily/DailyDates.h"
#include "Modules/Clock/DateTimeExtensions.h"

namespace Tilvane {

namespace {

// The order of the tests matters: a past day with saved progress is Begun, not Missed.
DayState StateOf(const DailyRules& rules, const Velmora::DateTime& date) {
  if (rules.IsDateCompleted(date)) return DayState::Done;
  if (date > rules.today) return DayState::Future;
  if (rules.GetProgressByDate(date)) return DayState::Begun;
  return rules.IsMissedDate(date) ? DayState::Missed : DayState::Open;
}

}  // namespace

CalendarMonth::CalendarMonth(const DailyRules& rules, const Velmora::DateTime& dateInMonth) {
  const std::vector<Velmora::DateTime> dates = AllDatesInMonth(dateInMonth);
  const std::chrono::weekday firstDayOfWeek{std::chrono::local_days(dates.front().YearMonthDay())};
  for (const Velmora::DateTime& date : dates) {
    const int index = static_cast<int>(_days.size());
    const DayState state = StateOf(rules, date);
    // Sunday encodes as 0, so in a month that begins on Wednesday day 1 lands in cell 3 and day 5
    // in cell 7, the start of the second week. Progress can be dereferenced because StateOf
    // returns Begun only when there is a record.
    _days.push_back(
        {.date = date,
         .number = index + 1,
         .cell = static_cast<int>(firstDayOfWeek.c_encoding()) + index,
         .state = state,
         .progress = state == DayState::Begun ? rules.GetProgressByDate(date)->CalendarProgress() : 0,
         .isSuggested = date == rules.today && state != DayState::Done});
  }
}

int CalendarMonth::CompletedCount() const {
  return static_cast<int>(std::ranges::count(_days, DayState::Done, &CalendarDay::state));
}

void CalendarMonth::Choose(int number) {
  // Number 0 wraps to the largest size_t, so the one comparison below rejects numbers at both
  // ends.
  const auto index = static_cast<std::size_t>(number - 1);
  if (index < _days.size() && _days[index].CanBeChosen()) _chosen = index;
}

void CalendarMonth::ChooseClosest() {
  ClearChoice();
  for (int number = static_cast<int>(_days.size()); number > 0 && !_chosen; --number) Choose(number);
}

}  // namespace Tilvane
