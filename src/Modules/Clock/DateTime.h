#pragma once

#include <chrono>
#include <compare>
#include <cstdint>
#include <optional>
#include <string>

namespace Velmora {

using Ticks = std::chrono::duration<std::int64_t, std::ratio<1, 10'000'000>>;

// A date and time of day as a calendar and a clock on the wall show them. Its kind says where that clock
// hangs; comparing and counting ignore it, as the wall does.
struct DateTime {
  enum class Kind { Unspecified, Utc, Local };

  // The device's own time.
  static DateTime FromUtc(std::chrono::sys_time<Ticks> time);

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

// "2025-06-01T09:30:00.5+02:00": a local date carries its distance from UTC, a UTC date a Z, any other
// nothing.
std::string ToRoundTripText(const DateTime& date);

// Nothing when it is not such a text. A local date written in another time zone becomes the same moment in
// this one.
std::optional<DateTime> FromRoundTripText(const std::string& text);

}  // namespace Velmora
