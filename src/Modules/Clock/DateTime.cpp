#include "Modules/Clock/DateTime.h"

#include <cctype>
#include <cstdio>
#include <ctime>

namespace Velmora {

namespace {

using namespace std::chrono;

// How far the device's clocks are ahead of UTC at that moment.
seconds LocalOffset(sys_time<Ticks> time) {
  const std::time_t moment = floor<seconds>(time).time_since_epoch().count();
  std::tm local{};
  return localtime_r(&moment, &local) ? seconds(local.tm_gmtoff) : seconds(0);
}

seconds LocalOffset(local_time<Ticks> time) {
  const sys_time<Ticks> asIfUtc(time.time_since_epoch());
  return LocalOffset(asIfUtc - LocalOffset(asIfUtc));
}

}  // namespace

DateTime DateTime::FromUtc(sys_time<Ticks> time) {
  return {local_time<Ticks>(time.time_since_epoch() + LocalOffset(time)), Kind::Local};
}

std::string ToRoundTripText(const DateTime& date) {
  const auto day = floor<days>(date.time);
  const year_month_day ymd(day);
  const hh_mm_ss time(date.time - day);
  char text[64];
  int length =
      std::snprintf(text, sizeof text, "%04d-%02u-%02uT%02d:%02d:%02d.%07d", int(ymd.year()),
                    unsigned(ymd.month()), unsigned(ymd.day()), int(time.hours().count()),
                    int(time.minutes().count()), int(time.seconds().count()), int(time.subseconds().count()));
  while (text[length - 1] == '0') --length;
  if (text[length - 1] == '.') --length;
  if (date.kind == DateTime::Kind::Utc) {
    text[length++] = 'Z';
  } else if (date.kind == DateTime::Kind::Local) {
    const hh_mm_ss offset(duration_cast<minutes>(LocalOffset(date.time)));
    length +=
        std::snprintf(text + length, sizeof text - length, "%c%02d:%02d", offset.is_negative() ? '-' : '+',
                      int(offset.hours().count()), int(offset.minutes().count()));
  }
  return std::string(text, length);
}

std::optional<DateTime> FromRoundTripText(const std::string& text) {
  unsigned y, m, d, hour, minute, second;
  int length;
  if (std::sscanf(text.c_str(), "%4u-%2u-%2uT%2u:%2u:%2u%n", &y, &m, &d, &hour, &minute, &second, &length) !=
      6) {
    return std::nullopt;
  }
  const year_month_day day = year(int(y)) / m / d;
  if (!day.ok() || y < 1 || y > 9999 || hour > 23 || minute > 59 || second > 59) return std::nullopt;
  local_time<Ticks> time = local_days(day) + hours(hour) + minutes(minute) + seconds(second);

  const char* rest = text.c_str() + length;
  if (*rest == '.') {
    for (int unit = 1'000'000; std::isdigit(static_cast<unsigned char>(*++rest)); unit /= 10) {
      time += Ticks(unit * (*rest - '0'));
    }
  }
  const std::string_view zone = rest;
  if (zone.empty()) return DateTime{time};
  if (zone == "Z") return DateTime{time, DateTime::Kind::Utc};
  char sign;
  if (std::sscanf(rest, "%c%2u:%2u", &sign, &hour, &minute) != 3 || hour > 23 || minute > 59)
    return std::nullopt;
  if (sign != '+' && sign != '-') return std::nullopt;
  const Ticks offset = hours(hour) + minutes(minute);
  return DateTime::FromUtc(sys_time<Ticks>(time.time_since_epoch()) + (sign == '+' ? -offset : offset));
}

}  // namespace Velmora
