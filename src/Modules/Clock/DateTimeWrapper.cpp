/*
 * Chooses the source of the present time and keeps daily dates within their range. Today and
 * GetSecondsFrom go through Now, so they follow the same source and time zone.
 */
#include "Modules/Clock/DateTimeWrapper.h"

#include <algorithm>
#include <limits>

namespace Velmora {

using namespace std::chrono;

DateTime DateTimeWrapper::Now() {
  IServerTime* const server = _serverTime.Instance();
  if (server && server->IsCachedTimeAvailable()) {
    const duration<std::int64_t, std::centi> now(server->GetServerUtcTimeCentiseconds());
    // A count of zero or less isn't taken as a time; the device's clock is used instead.
    if (now.count() > 0) return DateTime::FromUtc(sys_time<Ticks>(now));
  }
  const Engine::Clock* const device = _deviceClock.Instance();
  const duration<double> now =
      device ? duration<double>(device->Now()) : system_clock::now().time_since_epoch();
  return DateTime::FromUtc(sys_time<Ticks>(duration_cast<Ticks>(now)));
}

DateTime DateTimeWrapper::Today() { return Now().Date(); }

DateTime DateTimeWrapper::EarliestAvailableDailyDate() { return {local_days(2025y / 2 / 1)}; }

DateTime DateTimeWrapper::ClampDaily(const DateTime& value) {
  if (IsLessThanDailyRange(value)) return EarliestAvailableDailyDate();
  if (IsMoreThanDailyRange(value)) return LatestAvailableDailyDate();
  return value;
}

bool DateTimeWrapper::IsInDailyRange(const DateTime& value) {
  return !IsLessThanDailyRange(value) && !IsMoreThanDailyRange(value);
}

bool DateTimeWrapper::IsLessThanDailyRange(const DateTime& value) {
  return value < EarliestAvailableDailyDate();
}

bool DateTimeWrapper::IsMoreThanDailyRange(const DateTime& value) {
  // Compares days, so the whole last day is in range: with 15 June as the latest date, 15 June
  // 18:00 passes.
  return value.Date() > LatestAvailableDailyDate();
}

int DateTimeWrapper::GetSecondsFrom(const DateTime& time) {
  using Limits = std::numeric_limits<int>;
  const auto passed = duration_cast<seconds>(Now() - time).count();
  // The first moment of year 1 is some 64 billion seconds ago, more than an int holds, so the
  // count is clamped before the cast.
  return static_cast<int>(std::clamp<std::int64_t>(passed, Limits::min(), Limits::max()));
}

}  // namespace Velmora
