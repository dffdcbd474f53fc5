#pragma once

#include <string>
#include <vector>

#include "Engine/Core/Random.h"
#include "Features/Common/User/LeagueData.h"

// Creates, advances and ranks the league's generated opponents. Keeps no state.
namespace Tilvane::BotGenerator {

using Members = std::vector<Record::LeagueMember>;

// The first `botCapacity` names of the shuffled list, or all if there are fewer. Throws for an empty list.
std::vector<std::string> GetShuffledBotNamesList(std::vector<std::string> names, int botCapacity,
                                                 Engine::Random& random);

// The bots of each range in turn, named in order. All bots of the last range get its lowest level. Throws
// std::out_of_range when there are too few names.
Members GenerateLeagueBots(const std::vector<Record::UserLeagueLevelRange>& ranges,
                           const std::vector<std::string>& names);

// `botCount` levels spread from `min` to `max`: (10, 20, 3) gives 10, 14, 20.
std::vector<int> SplitRange(int min, int max, int botCount);

// Raises every bot to that share (0 to 1) of its maximum level. No bot ever goes down.
void UpdatePersistentBotProgress(Members& bots, float leagueProgress, int starsAwardAmount);

// Raises every member's maximum level.
void ApplyLeaguePenalty(int penaltyLevelsCount, Members& members);

// Most stars first. Among equals the player comes first, and bots keep their order.
Members SortByStarsCount(Members members);

// The bots and the player, sorted.
Members GenerateLeaderboard(Members bots, std::string playerName, int playerStars, int levelCount);

// The place of `user` among the bots of `members`, from 1.
int GetUserPlaceByLeaderBoard(const Members& members, const Record::LeagueMember& user);

// The four best bots and `user`, sorted.
Members GetLeagueResult(const Members& members, const Record::LeagueMember& user);

}  // namespace Tilvane::BotGenerator
