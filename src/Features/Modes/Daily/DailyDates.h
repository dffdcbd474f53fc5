#pragma once

#include <string>

#include "Modules/Clock/DateTime.h"

namespace Tilvane {

inline std::chrono::year_month_day ToYearMonthDay(const Velmora::DateTime& date) {
  return std::chrono::year_month_day(std::chrono::floor<std::chrono::days>(date.time));
}

// Months are counted from 0, the month of the first daily date.
Velmora::DateTime FirstDayOfDailyMonth(int index);

// "March 7", in the word order and grammar of the player's language.
std::string GetMonthAndDay(const Velmora::DateTime& date);

}  // namespace Tilvane
