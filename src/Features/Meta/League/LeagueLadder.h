#pragma once

#include <string>

#include "Features/Common/User/LeagueData.h"

// The seven leagues, and how a place moves the player between them.
namespace Tilvane {

using Record::LeagueId;
using Record::LeagueMember;
using Record::LeagueResult;
using Record::LeagueResultState;

inline constexpr int StarsAwardAmount = 10;  // for each level
inline constexpr int MinimalPromotedPlace = 10;
inline constexpr int MinimalStayedPlace = 40;

LeagueResultState GetLeagueResultState(int userPlace);
LeagueId GetNextLeagueId(LeagueResultState state, LeagueId id);  // never past an end of the ladder
LeagueId NextLeagueIdByResult(const LeagueResult& result);

// "gold", as in text keys and analytics.
std::string LeagueNameOf(LeagueId id);

}  // namespace Tilvane
