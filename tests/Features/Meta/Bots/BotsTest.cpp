/*
 * Tests the league bots in two halves. The generator functions are called directly on small lists,
 * from splitting levels and drawing names through progress and penalty to the final ranking. The
 * provider is then asked through a running menu for the name lists of each league and the race,
 * with the real assets and with damaged ones.
 */
#include <gmock/gmock.h>
#include <set>

#include "Engine/Core/EnumName.h"
#include "Features/Meta/Bots/BotDataProvider.h"
#include "Features/Meta/Bots/BotGenerator.h"
#include "Support/ChangedAssets.h"
#include "Support/ConsoleLines.h"
#include "Support/MenuPlayer.h"
#include "Support/Started.h"

namespace Tilvane {
namespace {

using namespace BotGenerator;
using Record::LeagueMember;
using testing::ElementsAre;

// Bots named "a", "b", ... with these stars.
Members BotsWith(std::initializer_list<int> stars) {
  Members bots;
  for (const int count : stars) {
    // The size before the insertion picks the letter, so the first bot is "a" and the third is
    // "c".
    bots.push_back({.name = {static_cast<char>('a' + bots.size())}, .starsCount = count, .isBot = true});
  }
  return bots;
}

std::string NamesOf(const Members& members) {
  std::string names;
  for (const LeagueMember& member : members) names += member.name;
  return names;
}

// A split starts at the low end and finishes at the high end. With more bots than levels the top
// level repeats, and a single bot gets the top.
TEST(BotGeneratorTest, SpreadsLevelsOverARange) {
  EXPECT_THAT(SplitRange(10, 20, 3), ElementsAre(10, 14, 20));
  EXPECT_THAT(SplitRange(5, 6, 4), ElementsAre(5, 6, 6, 6));
  EXPECT_THAT(SplitRange(7, 7, 2), ElementsAre(7, 7));
  EXPECT_THAT(SplitRange(3, 9, 1), ElementsAre(9));
}

// Adding 5 to the goal, multiplying levels by 10 stars and taking the width of the last range
// would each exceed an int. The results must stop at the limit instead.
TEST(BotGeneratorTest, AHugeGoalFromADamagedSaveDoesNotOverflow) {
  constexpr int Most = std::numeric_limits<int>::max();
  Members bots{{.maxLevel = Most, .isBot = true}};
  ApplyLeaguePenalty(5, bots);
  UpdatePersistentBotProgress(bots, 1, 10);
  EXPECT_EQ(bots[0].levelCount, Most);
  EXPECT_EQ(bots[0].starsCount, Most);
  EXPECT_THAT(SplitRange(-Most, Most, 2), ElementsAre(-Most, Most));
}

// Names are handed out across the ranges, three to the first and two to the second, and "f" is
// left over. Both bots of the last range get 30, where a split would have given 30 and 90.
TEST(BotGeneratorTest, NamesBotsInOrderAndGivesTheLastRangeItsLowestLevel) {
  const std::vector<Record::UserLeagueLevelRange> ranges{{0, 10, 20, 3}, {1, 30, 90, 2}};
  const Members bots = GenerateLeagueBots(ranges, {"a", "b", "c", "d", "e", "f"});
  EXPECT_EQ(NamesOf(bots), "abcde");
  std::vector<int> levels;
  for (const LeagueMember& bot : bots) levels.push_back(bot.maxLevel);
  EXPECT_THAT(levels, ElementsAre(10, 14, 20, 30, 30));
  // Too few names is an error and not a shorter league, even for an absurd count from the ranges.
  EXPECT_THROW(GenerateLeagueBots(ranges, {"a"}), std::out_of_range);
  EXPECT_THAT([] { GenerateLeagueBots({{0, 10, 20, 1'000'000}}, {"a"}); },
              testing::ThrowsMessage<std::out_of_range>(testing::HasSubstr("more bots than names")));
}

TEST(BotGeneratorTest, DrawsDistinctNames) {
  Engine::Random random;
  // Asking for more names than there are gives each of them once, with no repeats to fill the
  // count.
  EXPECT_THAT(GetShuffledBotNamesList({"a", "b", "c"}, 5, random),
              testing::UnorderedElementsAre("a", "b", "c"));
  EXPECT_EQ(GetShuffledBotNamesList({"a", "b", "c"}, 2, random).size(), 2);
  EXPECT_THROW(GetShuffledBotNamesList({}, 2, random), std::out_of_range);
}

TEST(BotGeneratorTest, BotsAdvanceAndNeverGoDown) {
  Members bots{{.levelCount = 6, .starsCount = 60, .maxLevel = 15, .isBot = true}};
  // Half of 15 is 7.5, cut to 7 levels, which at 10 stars each makes 70.
  UpdatePersistentBotProgress(bots, 0.5F, 10);
  EXPECT_EQ(bots[0].starsCount, 70);
  // A tenth of 15 would be level 1, but the bot keeps the 7 it has reached.
  UpdatePersistentBotProgress(bots, 0.1F, 10);
  EXPECT_EQ(bots[0].levelCount, 7);
  // The penalty raises the bot's goal from 15 to 20, so full progress gives 20 × 10 = 200 stars.
  ApplyLeaguePenalty(5, bots);
  UpdatePersistentBotProgress(bots, 1, 10);
  EXPECT_EQ(bots[0].starsCount, 200);
}

// The player has 30 stars, like a, c and f, and stands before them; those three stay in list
// order. Places count from 1, so b and e put the player third. The league result keeps the first
// five.
TEST(BotGeneratorTest, ThePlayerWinsTiesAndBotsKeepTheirOrder) {
  const Members bots = BotsWith({30, 50, 30, 10, 40, 30});
  const LeagueMember user{.name = "U", .starsCount = 30};
  EXPECT_EQ(NamesOf(GenerateLeaderboard(bots, "U", 30, 3)), "beUacfd");
  EXPECT_EQ(GetUserPlaceByLeaderBoard(bots, user), 3);
  EXPECT_EQ(NamesOf(GetLeagueResult(bots, user)), "beUac");
}

// The task needs the player to run, so this waits on the player until it is done and then hands
// out the result.
IBotDataProvider::Nicknames Load(Player& player, Engine::Task<IBotDataProvider::Nicknames> task) {
  const Started call(std::move(task));
  player.WaitUntil([&] { return call.IsDone(); });
  return *call;
}

TEST(BotDataProviderTest, EveryLeagueAndTheRaceHaveTheirOwnShortNames) {
  MenuPlayer player;
  auto& provider = player.Get<IBotDataProvider>();
  // Shared by all the lists, so a name may not appear twice even in different leagues or in the
  // race.
  std::set<std::string> seen;
  const auto check = [&](const IBotDataProvider::Nicknames& names, std::size_t count) {
    // Ends only this check when a list is missing, so the remaining lists are still looked at.
    ASSERT_TRUE(names);
    EXPECT_EQ(names->size(), count);
    for (const std::string& name : *names) {
      EXPECT_LE(name.size(), 10) << name;
      EXPECT_TRUE(seen.insert(name).second) << name;
    }
  };
  for (const auto league : Engine::ValuesOf<Config::LeagueId>()) {
    check(Load(player, provider.GetBotListForLeague(league)), 60);
  }
  check(Load(player, provider.GetBotListForRace()), 40);
}

TEST(BotDataProviderTest, AMissingOrBrokenListIsLoggedAndGivesNothing) {
  // The files are changed before the player starts on that folder. One list is absent and the
  // other isn't valid JSON; both must end in an empty result and a log line.
  ChangedAssets assets;
  assets.Remove("RaceNicknames");
  assets.Write("Gold_Nicknames", "{");
  MenuPlayer player({.assets = assets.Path()});
  ConsoleLines console;
  auto& provider = player.Get<IBotDataProvider>();
  EXPECT_FALSE(Load(player, provider.GetBotListForRace()));
  EXPECT_FALSE(Load(player, provider.GetBotListForLeague(Config::LeagueId::Gold)));
  EXPECT_THAT(console.Take(), testing::AllOf(testing::HasSubstr("GetBotListRace returned null"),
                                             testing::HasSubstr("for league Gold returned null")));
}

}  // namespace
}  // namespace Tilvane
