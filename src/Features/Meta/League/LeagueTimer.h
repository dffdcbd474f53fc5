#pragma once

#include "Modules/Clock/DateTime.h"

// The league's week: Sunday 00:00 to Saturday 23:59:59, local time.
namespace Tilvane::LeagueTimer {

inline constexpr std::chrono::seconds LeagueDuration = std::chrono::weeks(1) - std::chrono::seconds(1);

Velmora::DateTime GetCurrentLeagueStart();
Velmora::DateTime GetCurrentLeagueEnd();

// Whether more than `seconds` have passed since the last win. Time after the week's end doesn't count.
bool CheckPenaltyState(const Velmora::DateTime& lastWin, int seconds, const Velmora::DateTime& endDate);

// Where now lies between the two, from 0 to 1.
float GetLeagueProgress(const Velmora::DateTime& start, const Velmora::DateTime& end);

}  // namespace Tilvane::LeagueTimer
