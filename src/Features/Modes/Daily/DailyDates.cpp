#include "Features/Modes/Daily/DailyDates.h"

#include "Features/Common/Localization/LocalizationExtensions.h"
#include "Modules/Clock/DateTimeWrapper.h"

namespace Tilvane {

namespace {

std::chrono::year_month MonthOf(const Velmora::DateTime& date) {
  const auto day = ToYearMonthDay(date);
  return day.year() / day.month();
}

std::chrono::year_month FirstMonth() {
  return MonthOf(Velmora::DateTimeWrapper::EarliestAvailableDailyDate());
}

}  // namespace

int DailyMonthIndex(const Velmora::DateTime& date) {
  return static_cast<int>((MonthOf(date) - FirstMonth()).count());
}

Velmora::DateTime FirstDayOfDailyMonth(int index) {
  return {std::chrono::local_days((FirstMonth() + std::chrono::months(index)) / 1)};
}

std::string GetMonthAndDay(const Velmora::DateTime& date) {
  const auto day = ToYearMonthDay(date);
  return GetLocalizedString("MonthAndDay_" + std::to_string(static_cast<unsigned>(day.month())),
                            static_cast<unsigned>(day.day()));
}

}  // namespace Tilvane
