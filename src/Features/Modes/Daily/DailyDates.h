#pragma once

#include <string>

#include "Modules/Clock/DateTime.h"

namespace Tilvane {

// Months are counted from 0, the month of the first daily date.
Velmora::DateTime FirstDayOfDailyMonth(int index);

// "March 7", in the word order and grammar of the player's language.
std::string GetMonthAndDay(const Velmora::DateTime& date);

}  // namespace Tilvane
