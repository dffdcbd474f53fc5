/*
 * Works out where a finished league sends the player: a place gives a state, and the state gives
 * the next league.
 */
#include "Features/Meta/League/LeagueLadder.h"

#include <cctype>

namespace Tilvane {

// A smaller place is better, and both limits are inclusive.
LeagueResultState GetLeagueResultState(int userPlace) {
  if (userPlace <= MinimalPromotedPlace) return LeagueResultState::Promoted;
  return userPlace <= MinimalStayedPlace ? LeagueResultState::Stayed : LeagueResultState::Demoted;
}

LeagueId GetNextLeagueId(LeagueResultState state, LeagueId id) {
  switch (state) {
    case LeagueResultState::Promoted: return Velmora::GetNext(id);
    case LeagueResultState::Stayed: return id;
    case LeagueResultState::Demoted: return Velmora::GetPrevious(id);
  }
  throw std::out_of_range("leagueResultState");
}

LeagueId NextLeagueIdByResult(const LeagueResult& result) {
  // Checked before the state, so a closed next league keeps the player in the same league whatever
  // the result.
  if (result.isNextLeagueClosed) return result.resultLeagueId;
  return GetNextLeagueId(result.resultState, result.resultLeagueId);
}

std::string LeagueNameOf(LeagueId id) {
  std::string name = Engine::NameOf(id);
  // Lowers only the first letter, so Wooden becomes "wooden".
  name.front() = static_cast<char>(std::tolower(name.front()));
  return name;
}

}  // namespace Tilvane
