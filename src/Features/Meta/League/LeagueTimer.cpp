/*
 * Works out the current league week from today's date and measures the time now against given
 * moments.
 */
#include "Features/Meta/League/LeagueTimer.h"

#include <algorithm>

#include "Modules/Clock/DateTimeWrapper.h"

namespace Tilvane::LeagueTimer {

using Velmora::DateTime;
using Velmora::DateTimeWrapper;

DateTime GetCurrentLeagueStart() {
  const DateTime today = DateTimeWrapper::Today();
  const std::chrono::weekday weekday(std::chrono::floor<std::chrono::days>(today.time));
  // Goes back by the days since Sunday, 0 to 6: Wednesday gives 3, Sunday itself 0.
  return today + -(weekday - std::chrono::Sunday);
}

DateTime GetCurrentLeagueEnd() { return GetCurrentLeagueStart() + LeagueDuration; }

bool CheckPenaltyState(const DateTime& lastWin, int seconds, const DateTime& endDate) {
  return std::min(DateTimeWrapper::Now(), endDate) > lastWin + std::chrono::seconds(seconds);
}

float GetLeagueProgress(const DateTime& start, const DateTime& end) {
  const DateTime now = DateTimeWrapper::Now();
  if (now <= start) return 0;
  if (now >= end) return 1;
  // Here start < now < end holds, so the span can't be zero.
  return static_cast<float>(std::chrono::duration<double>(now - start) / (end - start));
}

}  // namespace Tilvane::LeagueTimer
