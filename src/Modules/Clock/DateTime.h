#pragma once

#include <chrono>
#include <compare>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace Velmora {

using Ticks = std::chrono::duration<std::int64_t, std::ratio<1, 10'000'000>>;

// A date and time of day as a calendar and a clock on the wall show them. Its kind says where that clock
// hangs; comparing and counting ignore it, as the wall does.
struct DateTime {
  enum class Kind { Unspecified, Utc, Local };

  // The device's own time.
  static DateTime FromUtc(std::chrono::sys_time<Ticks> time);

  // The same day at midnight.
  DateTime Date() const { return {std::chrono::floor<std::chrono::days>(time), kind}; }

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

// In a format each run of y, M, d, H, m, s or f (a fraction of a second) is a number of that many digits, and
// everything else stands for itself: "dd.MM.yyyy HH:mm".
std::string ToText(const DateTime& date, std::string_view format);
std::optional<DateTime> ParseDateTime(std::string_view text, std::string_view format);

// "2025-06-01T09:30:00.5+02:00": a local date carries its distance from UTC, a UTC date a Z, any other
// nothing.
std::string ToRoundTripText(const DateTime& date);

// Nothing when it is not such a text. A local date written in another time zone becomes the same moment in
// this one.
std::optional<DateTime> FromRoundTripText(std::string_view text);

}  // namespace Velmora
