/*
 * Builds on ParseDateTime and ToText for the game's fixed formats, and does calendar arithmetic on
 * days and months. The parsers answer bad text differently: StringToDateTime gives the first
 * moment of year 1, ToDailyTime the current daily time, and ParseTimeOfDay nothing, after trying a
 * time of day first and a full date second.
 */
#include "Modules/Clock/DateTimeExtensions.h"

#include <cstdlib>

#include "Engine/Core/Console.h"
#include "Engine/Text/LetterCase.h"
#include "Modules/Clock/DateTimeWrapper.h"

namespace Velmora {

using namespace std::chrono;

namespace {

std::string_view Trimmed(std::string_view text) {
  while (text.starts_with(' ')) text.remove_prefix(1);
  while (text.ends_with(' ')) text.remove_suffix(1);
  return text;
}

std::optional<Ticks> SinceMidnight(std::string_view text) {
  const auto cutEnding = [&](std::string_view ending) {
    if (text.size() < 2 || !Engine::EqualsIgnoringCase(text.substr(text.size() - 2), ending)) return false;
    text = Trimmed(text.substr(0, text.size() - 2));
    return true;
  };
  // cutEnding shortens text when it matches, so the formats below see the bare time.
  const bool isPm = cutEnding("PM");
  const bool isTwelveHourClock = isPm || cutEnding("AM");
  // A run takes exactly its number of digits, so "9:00" fails with HH and needs H.
  for (const char* format : {"HH:mm", "H:mm", "HH:mm:ss", "H:mm:ss"}) {
    const auto parsed = ParseDateTime(text, format);
    if (!parsed) continue;
    const Ticks time = *parsed - DateTime();
    if (!isTwelveHourClock) return time;
    // The remainder turns hour 12 into 0 before the half day is added: "12:30 AM" is 0:30, "12:30
    // PM" is 12:30 and "9:00 PM" is 21:00. With AM or PM, 13:00 and later are refused.
    if (time < 13h) return time % 12h + (isPm ? 12h : 0h);
  }
  return std::nullopt;
}

}  // namespace

DateTime StringToDateTime(std::string_view text, std::string_view format) {
  return ParseDateTime(text, format).value_or(DateTime());
}

DateTime ToDateTime(std::string_view text) { return StringToDateTime(text, "yyyy-MM-ddTHH:mm:ss.fff"); }

std::optional<DateTime> ParseTimeOfDay(std::string_view text) {
  text = Trimmed(text);
  if (const auto time = SinceMidnight(text)) return DateTimeWrapper::Today() + *time;
  const auto date = FromRoundTripText(text);
  if (!date && !text.empty()) {
    Engine::Console::Write(Engine::ConsoleLevel::Warning,
                           '"' + std::string(text) + "\" is not a time of day.");
  }
  return date;
}

std::string ToDailyString(const DateTime& date) { return ToText(date, DateFormat); }

DateTime ToDailyTime(std::string_view text) {
  const auto date = ParseDateTime(text, DateFormat);
  return date ? *date : DateTimeWrapper::NowDaily();
}

std::string ToAnalyticsString(const DateTime& date, bool useClock) {
  return ToText(date, useClock ? "yyyy/MM/dd HH:mm:ss" : "yyyy/MM/dd");
}

int ToDailyIndex(const DateTime& date) {
  const year_month_day day = date.YearMonthDay();
  // Every date is moved to a leap year, so 29 February exists and a calendar day keeps its number:
  // 31 + 29 = 60 for 1 March. Other years skip 59.
  constexpr year leapYear(2024);
  return static_cast<int>(
      (local_days(leapYear / day.month() / day.day()) - local_days(leapYear / 1 / 1)).count());
}

int MonthDifference(const DateTime& startDate, const DateTime& endDate) {
  const year_month_day start = startDate.YearMonthDay();
  const year_month_day end = endDate.YearMonthDay();
  // Days don't count: from 31 January to 1 February is 1.
  return static_cast<int>(std::abs((start.year() / start.month() - end.year() / end.month()).count()));
}

std::vector<DateTime> AllDatesInMonth(const DateTime& date) {
  const year_month_day day = date.YearMonthDay();
  const auto month = day.year() / day.month();
  std::vector<DateTime> dates;
  for (local_days next(month / 1); next <= local_days(month / last); next += days(1)) dates.push_back({next});
  return dates;
}

}  // namespace Velmora
