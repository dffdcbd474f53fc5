#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "Modules/Clock/DateTime.h"

namespace Velmora {

inline constexpr std::string_view DateFormat = "ddMMyyyy";  // names a day of the daily challenges
inline constexpr std::string_view ChestQuestDateFormat = "dd.MM.yyyy";

// The first moment of year 1 when the text is no such date.
DateTime StringToDateTime(std::string_view text, std::string_view format);
DateTime ToDateTime(std::string_view text);  // "2025-06-01T09:30:00.500"

// Today at "22:00", "9:00:30" or "9:00 PM"; a round-trip text brings its own day. Logs any other text but the
// empty one.
std::optional<DateTime> ParseTimeOfDay(std::string_view text);

std::string ToDailyString(const DateTime& date);
DateTime ToDailyTime(std::string_view text);  // DateTimeWrapper::NowDaily() when the text is no such date

std::string ToAnalyticsString(const DateTime& date, bool useClock);  // "2025/06/01 09:30:00"

// The zero-based day of the year, as in a leap year: 1 March is always 60.
int ToDailyIndex(const DateTime& date);

// The absolute difference in calendar months.
int MonthDifference(const DateTime& startDate, const DateTime& endDate);

std::vector<DateTime> AllDatesInMonth(const DateTime& date);

}  // namespace Velmora
