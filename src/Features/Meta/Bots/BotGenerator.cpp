/*
 * Works on lists of league members. Shuffled names and level ranges become bots with a maximum
 * level, a progress share later turns that maximum into a current level and stars, and the ranking
 * functions set the bots against the player. These agree on one rule: a tie in stars goes to the
 * player.
 */
#include "Features/Meta/Bots/BotGenerator.h"

#include <algorithm>
#include <climits>
#include <stdexcept>

#include "Engine/Core/Saturate.h"
#include "Modules/Tools/ListExtensions.h"

namespace Tilvane::BotGenerator {

using Record::LeagueMember;

namespace {

// A bot's goal comes from a file, which may hold any value.
int ToCount(double value) { return static_cast<int>(std::clamp<double>(value, INT_MIN, INT_MAX)); }

}  // namespace

std::vector<std::string> GetShuffledBotNamesList(std::vector<std::string> names, int botCapacity,
                                                 Engine::Random& random) {
  const int count = static_cast<int>(names.size());
  Velmora::ShuffleRange(names, random, 0, count - 1);
  // A negative capacity would otherwise turn into a huge unsigned size, and one above `count`
  // would add empty names.
  names.resize(std::clamp(botCapacity, 0, count));
  return names;
}

Members GenerateLeagueBots(const std::vector<Record::UserLeagueLevelRange>& ranges,
                           const std::vector<std::string>& names) {
  Members bots;
  for (const auto& range : ranges) {
    // Before the range is split, or else a huge amount would fill the memory.
    if (range.botAmount > std::ssize(names)) throw std::out_of_range("There are more bots than names.");
    const int upper = &range == &ranges.back() ? range.min : range.max;
    for (const int maxLevel : SplitRange(range.min, upper, range.botAmount)) {
      // The index runs on across the ranges, so no entry is used twice. With 5 names, ranges of 3
      // and 4 bots each pass the check above, and `at` throws for the sixth bot.
      bots.push_back({.name = names.at(bots.size()), .maxLevel = maxLevel, .isBot = true});
    }
  }
  return bots;
}

std::vector<int> SplitRange(int min, int max, int botCount) {
  if (botCount < 1) return {};
  // In 64 bits, because `max - min` can overflow an int.
  const std::int64_t width = std::int64_t{max} - min, step = width / botCount, rest = width % botCount;
  std::vector<int> levels;
  for (std::int64_t i = 0, level = min; i < botCount; ++i) {
    levels.push_back(static_cast<int>(level));
    level += i < rest ? step + 1 : step;
  }
  // The steps start at `min`, so the last bot can stop short: (10, 20, 3) has step 3 and rest 1,
  // which gives 10, 14, 17, and 17 becomes 20. A single bot gets `max`.
  if (std::ranges::count(levels, max) == 0) levels.back() = max;
  return levels;
}

void UpdatePersistentBotProgress(Members& bots, float leagueProgress, int starsAwardAmount) {
  for (LeagueMember& bot : bots) {
    const int target = ToCount(static_cast<float>(bot.maxLevel) * leagueProgress);
    // Stars are set from the level and not added up, so a repeated call with the same progress
    // changes nothing.
    if (bot.levelCount >= target) continue;
    bot.levelCount = target;
    bot.starsCount = ToCount(static_cast<double>(starsAwardAmount) * target);
  }
}

void ApplyLeaguePenalty(int penaltyLevelsCount, Members& members) {
  for (LeagueMember& member : members) Engine::Increase(member.maxLevel, penaltyLevelsCount);
}

// By hand, because std::stable_sort calls a deprecated function of the library.
Members SortByStarsCount(Members members) {
  const auto isAhead = [](const LeagueMember& a, const LeagueMember& b) {
    return a.starsCount != b.starsCount ? a.starsCount > b.starsCount : !a.isBot && b.isBot;
  };
  Members sorted;
  for (LeagueMember& member : members) {
    // The first place whose member ranks below this one, hence after its equals, which keeps the
    // order of the input.
    const auto place = std::ranges::upper_bound(sorted, member, isAhead);
    sorted.insert(place, std::move(member));
  }
  return sorted;
}

Members GenerateLeaderboard(Members bots, std::string playerName, int playerStars, int levelCount) {
  bots.push_back({.name = std::move(playerName), .levelCount = levelCount, .starsCount = playerStars});
  return SortByStarsCount(std::move(bots));
}

int GetUserPlaceByLeaderBoard(const Members& members, const LeagueMember& user) {
  const auto isAhead = [&](const LeagueMember& other) {
    // Strictly more stars: against bots with 30, 20 and 20, a user with 20 is second.
    return other.isBot && other.starsCount > user.starsCount;
  };
  return 1 + static_cast<int>(std::ranges::count_if(members, isAhead));
}

Members GetLeagueResult(const Members& members, const LeagueMember& user) {
  constexpr std::size_t BotsShown = 4;
  Members best;
  for (const LeagueMember& member : members) {
    if (!member.isBot) continue;
    if (best.size() < BotsShown) {
      best.push_back(member);
      continue;
    }
    LeagueMember& weakest = *std::ranges::min_element(best, {}, &LeagueMember::starsCount);
    // Stars of 5, 3, 9, 7 and then 4: the 4 replaces the 3. On a tie the earlier bot stays.
    if (member.starsCount > weakest.starsCount) weakest = member;
  }
  best.push_back(user);
  return SortByStarsCount(std::move(best));
}

}  // namespace Tilvane::BotGenerator
