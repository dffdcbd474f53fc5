#pragma once

#include <chrono>
#include <compare>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace Velmora {

using Ticks = std::chrono::duration<std::int64_t, std::ratio<1, 10'000'000>>;

// A calendar date and time of day. Its kind gives the time zone (local, UTC or unspecified), which
// comparisons and arithmetic ignore.
struct DateTime {
  enum class Kind { Unspecified, Utc, Local };

  // Converts to the device's time zone.
  static DateTime FromUtc(std::chrono::sys_time<Ticks> time);

  // The same day at midnight.
  DateTime Date() const { return {std::chrono::floor<std::chrono::days>(time), kind}; }

  std::chrono::year_month_day YearMonthDay() const {
    return std::chrono::year_month_day(std::chrono::floor<std::chrono::days>(time));
  }

  friend bool operator==(const DateTime& a, const DateTime& b) { return a.time == b.time; }
  friend auto operator<=>(const DateTime& a, const DateTime& b) { return a.time <=> b.time; }
  friend DateTime operator+(const DateTime& date, Ticks duration) {
    return {date.time + duration, date.kind};
  }
  friend Ticks operator-(const DateTime& a, const DateTime& b) { return a.time - b.time; }

  // The first moment of year 1 stands for "never".
  std::chrono::local_time<Ticks> time = std::chrono::local_days(std::chrono::year(1) / 1 / 1);
  Kind kind = Kind::Unspecified;
};

// In a format, each run of y, M, d, H, m, s or f (fraction of a second) is a number with that many digits;
// other characters are literal: "dd.MM.yyyy HH:mm".
std::string ToText(const DateTime& date, std::string_view format);
std::optional<DateTime> ParseDateTime(std::string_view text, std::string_view format);

// ISO 8601: "2025-06-01T09:30:00.5+02:00". A local date has its UTC offset, a UTC date a Z, any other no
// suffix.
std::string ToRoundTripText(const DateTime& date);

// Returns nothing for malformed text. A date with another UTC offset is converted to the device's time zone.
std::optional<DateTime> FromRoundTripText(std::string_view text);

}  // namespace Velmora
