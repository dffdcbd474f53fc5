/*
 * Converts dates between UTC and the device's time zone, and to and from text. Writing and parsing
 * read a format the same way: TakeRun cuts it into runs of equal letters, and Find maps a run to
 * its slot in Parts or, for a literal, to null. The round-trip functions build on these and handle
 * the fraction and the UTC offset themselves, as both vary in form.
 */
#include "Modules/Clock/DateTime.h"

#include <array>
#include <cctype>
#include <charconv>
#include <ctime>

namespace Velmora {

namespace {

using namespace std::chrono;

// The device's UTC offset at that moment.
seconds LocalOffset(sys_time<Ticks> time) {
  // Rounds down, so a moment before 1970 with a fraction doesn't slip into the next second.
  const std::time_t moment = floor<seconds>(time).time_since_epoch().count();
  std::tm local{};
  return localtime_r(&moment, &local) ? seconds(local.tm_gmtoff) : seconds(0);
}

seconds LocalOffset(local_time<Ticks> time) {
  // The offset depends on the UTC moment, which isn't known yet. The local time read as UTC gives
  // a first offset, and the corrected moment gives the final one: 12:00 at +02:00 is looked up as
  // 12:00 UTC, then as 10:00 UTC.
  const sys_time<Ticks> asIfUtc(time.time_since_epoch());
  return LocalOffset(asIfUtc - LocalOffset(asIfUtc));
}

// Year, month, day, hour, minute, second and ticks, in the order of their letters in a format.
using Parts = std::array<int, 7>;

int* Find(Parts& parts, char letter) {
  const auto place = std::string_view("yMdHmsf").find(letter);
  return place == std::string_view::npos ? nullptr : &parts[place];
}

// Takes the first run of equal letters off the format.
std::string_view TakeRun(std::string_view& format) {
  const auto run = format.substr(0, format.find_first_not_of(format.front()));
  format.remove_prefix(run.size());
  return run;
}

// The ticks in one unit of a part's last digit: 10'000 for "fff".
int UnitOf(std::string_view run) {
  int unit = 1;
  if (run.front() == 'f') {
    for (auto digits = run.size(); digits < 7; ++digits) unit *= 10;
  }
  return unit;
}

}  // namespace

DateTime DateTime::FromUtc(sys_time<Ticks> time) {
  return {local_time<Ticks>(time.time_since_epoch() + LocalOffset(time)), Kind::Local};
}

std::string ToText(const DateTime& date, std::string_view format) {
  const local_days midnight = floor<days>(date.time);
  const year_month_day day(midnight);
  const hh_mm_ss time(date.time - midnight);
  Parts parts{int(day.year()),
              int(unsigned(day.month())),
              int(unsigned(day.day())),
              int(time.hours().count()),
              int(time.minutes().count()),
              int(time.seconds().count()),
              int(time.subseconds().count())};
  std::string text;
  while (!format.empty()) {
    const auto run = TakeRun(format);
    if (const int* part = Find(parts, run.front())) {
      const std::string digits = std::to_string(*part / UnitOf(run));
      // A longer number is written whole: the year 2025 under "yy" gives 2025.
      if (digits.size() < run.size()) text.append(run.size() - digits.size(), '0');
      text += digits;
    } else {
      text += run;
    }
  }
  return text;
}

std::optional<DateTime> ParseDateTime(std::string_view text, std::string_view format) {
  // Parts missing from the format stay at midnight on 1 January of year 1. So a parsed "HH:mm"
  // minus DateTime() is the time of day, which callers rely on.
  Parts parts{1, 1, 1};
  while (!format.empty()) {
    const auto run = TakeRun(format);
    const auto piece = text.substr(0, run.size());
    text.remove_prefix(piece.size());
    if (int* const part = Find(parts, run.front())) {
      // The size test comes first, so front() has a character to read. The minus is refused here
      // because from_chars would accept it.
      if (piece.size() < run.size() || piece.front() == '-') return std::nullopt;
      if (std::from_chars(piece.begin(), piece.end(), *part).ptr != piece.end()) return std::nullopt;
      *part *= UnitOf(run);
    } else if (piece != run) {
      return std::nullopt;
    }
  }
  const auto [y, month, d, hour, minute, second, ticks] = parts;
  const year_month_day day = year(y) / month / d;
  if (!text.empty() || !day.ok() || y < 1 || hour > 23 || minute > 59 || second > 59) return std::nullopt;
  return DateTime{local_days(day) + hours(hour) + minutes(minute) + seconds(second) + Ticks(ticks)};
}

std::string ToRoundTripText(const DateTime& date) {
  std::string text = ToText(date, "yyyy-MM-ddTHH:mm:ss.fffffff");
  // The point stops the trimming, so zeros of the seconds stay: "09:30:00.5000000" becomes
  // "09:30:00.5", and "09:30:00.0000000" loses its point in the next step.
  text.erase(text.find_last_not_of('0') + 1);
  if (text.back() == '.') text.pop_back();
  if (date.kind == DateTime::Kind::Utc) text += 'Z';
  if (date.kind == DateTime::Kind::Local) {
    const seconds offset = LocalOffset(date.time);
    text += offset < 0s ? '-' : '+';
    text += ToText(DateTime() + abs(offset), "HH:mm");
  }
  return text;
}

std::optional<DateTime> FromRoundTripText(std::string_view text) {
  constexpr std::string_view format = "yyyy-MM-ddTHH:mm:ss";
  auto date = ParseDateTime(text.substr(0, format.size()), format);
  if (!date) return std::nullopt;
  text.remove_prefix(format.size());

  if (text.starts_with('.')) {
    text.remove_prefix(1);
    // The first digit is worth a tenth of a second, 1'000'000 ticks, so ".5" adds 5'000'000. After
    // seven digits the unit is 0, and further digits are read without effect.
    for (int unit = 1'000'000; !text.empty() && std::isdigit(static_cast<unsigned char>(text.front()));
         unit /= 10) {
      date->time += Ticks(unit * (text.front() - '0'));
      text.remove_prefix(1);
    }
  }
  if (text.empty()) return date;
  if (text == "Z") return DateTime{date->time, DateTime::Kind::Utc};
  const auto offset = ParseDateTime(text.substr(1), "HH:mm");
  if (!offset || (text.front() != '+' && text.front() != '-')) return std::nullopt;
  // Local time minus its offset is UTC: 09:30 with +02:00 is 07:30 UTC.
  const Ticks ahead = *offset - DateTime();
  return DateTime::FromUtc(sys_time<Ticks>(date->time.time_since_epoch()) -
                           (text.front() == '+' ? ahead : -ahead));
}

}  // namespace Velmora
