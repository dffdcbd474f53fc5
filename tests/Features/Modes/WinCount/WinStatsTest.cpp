/*
 * Draws win statistics from a configured table of percentage ranges and checks the tier, the
 * percentage and what is remembered between draws. The tests change the settings and the stored
 * tier list in place, after the service was built, so each draw has to work from their current
 * state.
 */
#include <gmock/gmock.h>

#include "Features/Modes/WinCount/WinStatsService.h"
#include "Support/ConsoleLines.h"
#include "Support/LevelServices.h"

namespace Tilvane {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

class WinStatsTest : public testing::Test {
 protected:
  WinStatsTest() {
    Settings().enabled = true;
    // The last range runs backwards, and 30 to 39 are still expected from it.
    Settings().tiers = {{10, 11}, {20, 20}, {39, 30}};
  }

  decltype(RemoteConfigs::winStats)& Settings() { return device.configs->winStats; }
  std::vector<int>& LastTiers() { return run.users.UserData().winStatsData.lastTiers; }

  Device device;
  LevelServices run{device};
  WinStatsDataConfigProvider config{device.configs};
  WinStatsService stats{config, run.users, run.random};
};

TEST_F(WinStatsTest, TheFirstTiersAreFixedAndNoneRepeatsUntilAllWereDrawn) {
  Settings().initialTiers = {2, 0};
  for (const int tier : {2, 0, 1}) EXPECT_EQ(stats.GenerateWinStats().tierIndex, tier);
  EXPECT_THAT(LastTiers(), ElementsAre(2, 0, 1));

  LastTiers().push_back(7);  // from an older table
  // The stored list is now 2, 0, 1, 7. All three tiers were drawn, so a new round starts the list
  // over and 7 drops out.
  for (int i = 0; i < 3; ++i) stats.GenerateWinStats();
  EXPECT_THAT(LastTiers(), testing::UnorderedElementsAre(0, 1, 2));
  EXPECT_EQ(run.users.WinStatsNum(), 6);
}

TEST_F(WinStatsTest, ThePercentageLiesWithinItsTierWithBothEnds) {
  std::map<int, std::set<int>> drawn;
  for (int i = 0; i < 600; ++i) {
    const auto [tier, percent] = stats.GenerateWinStats();
    drawn[tier].insert(percent);
  }
  EXPECT_THAT(drawn[0], ElementsAre(10, 11));
  EXPECT_THAT(drawn[1], ElementsAre(20));
  EXPECT_THAT(drawn[2], ElementsAre(30, 31, 32, 33, 34, 35, 36, 37, 38, 39));
}

TEST_F(WinStatsTest, AFaultyTableGivesTheBackupAndStillCounts) {
  ConsoleLines console;
  // The table is empty, so the first error names the fixed tier 3. That draw still counts, so the
  // second goes past the fixed tier and fails differently.
  Settings().initialTiers = {3};
  Settings().tiers.clear();
  for (const char* error : {"caught error while getting tier index, 3", "couldn't find any fake stats"}) {
    const auto [tier, percent] = stats.GenerateWinStats();
    EXPECT_EQ(tier, 0);
    EXPECT_THAT(percent, testing::AllOf(testing::Ge(60), testing::Le(95)));
    EXPECT_THAT(console.Take(), HasSubstr(error));
  }
  EXPECT_EQ(run.users.WinStatsNum(), 2);
  EXPECT_TRUE(LastTiers().empty());
}

}  // namespace
}  // namespace Tilvane
