/*
 * Turns month numbers into dates, and dates into localized text.
 */
#include "Features/Modes/Daily/DailyDates.h"

#include "Features/Common/Localization/LocalizationExtensions.h"
#include "Modules/Clock/DateTimeWrapper.h"

namespace Tilvane {

Velmora::DateTime FirstDayOfDailyMonth(int index) {
  const auto first = Velmora::DateTimeWrapper::EarliestAvailableDailyDate().YearMonthDay();
  // Only the year and month of the first date count, and the sum carries into the year: from
  // November 2024, index 3 gives 1 February 2025.
  return {std::chrono::local_days((first.year() / first.month() + std::chrono::months(index)) / 1)};
}

std::string GetMonthAndDay(const Velmora::DateTime& date) {
  const auto day = date.YearMonthDay();
  return GetLocalizedString("MonthAndDay_" + std::to_string(static_cast<unsigned>(day.month())),
                            static_cast<unsigned>(day.day()));
}

}  // namespace Tilvane
