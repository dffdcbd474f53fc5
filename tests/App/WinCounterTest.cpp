/*
 * Counts wins through the game's WinCounter, with a fake in place of the chest quest, and checks
 * what they change: coins, level number, keys and league stars. Count builds a board with one key,
 * passes it on with the level type and returns the report, while the fake adds up the keys it is
 * given or throws on demand.
 */
#include <gmock/gmock.h>

#include "Features/Common/Navigation/StatePayloads.h"
#include "Features/Economy/Currency/CurrencyService.h"
#include "Features/Meta/League/LeagueService.h"
#include "Features/Modes/WinCount/WinCounter.h"
#include "Support/ConsoleLines.h"
#include "Support/IdleChestQuest.h"
#include "Support/LevelPlayer.h"

namespace Tilvane {
namespace {

struct Quest : IdleChestQuest {
  int KeysAmountForLevel() const override { return 3; }
  void LevelCompleted(int keys) override {
    if (isBroken) throw std::runtime_error("Broken quest");
    collected += keys;
  }

  int collected = 0;
  bool isBroken = false;
};

class WinCounterTest : public testing::Test {
 protected:
  const WinReport& Count(LevelType type, bool hasCollectedKey) {
    SpecialTiles special;
    special.keys.emplace_back().collected = hasCollectedKey;
    const BoardModel board(std::make_shared<Record::LevelData>(player.Level()), {}, special);
    return player.Get<WinCounter>().Count({.levelType = type}, board);
  }
  int Coins() { return player.Get<CurrencyService>().Core().Balance(); }

  // Declared before the player, whose installer hands it to the game, so it is built first and
  // destroyed last.
  Quest quest;
  LevelPlayer player{
      1,
      {.isOnline = true,
       .configure = [](Config::RemoteConfigs& config) { config.leagueData.activateAfterLevel = 0; },
       .install = [this](auto& builder) { builder.template Replace<IChestQuestService>(quest); }}};
};

TEST_F(WinCounterTest, EveryTypePaysButOnlyTheDefaultSequenceAdvancesAndBringsKeys) {
  const int before = Coins();
  EXPECT_EQ(Count(LevelType::Daily, true).coins, 25);
  EXPECT_EQ(player.User().LevelNum(), 1);
  EXPECT_EQ(Count(LevelType::Default, false).coins, 20);
  // Covers both wins so far: the daily one had its key collected and still brings none, the
  // default one left its key behind.
  EXPECT_EQ(quest.collected, 0);
  EXPECT_EQ(Count(LevelType::Default, true).coins, 15);
  EXPECT_EQ(quest.collected, 3);
  EXPECT_EQ(player.User().LevelNum(), 3);
  // 25 + 20 + 15 = 60, so the daily win is paid into the same balance.
  EXPECT_EQ(Coins(), before + 60);
  EXPECT_EQ(player.Get<LeagueService>().StarsAmount(), 30);
}

TEST_F(WinCounterTest, AStepThatFailsDoesNotCostTheRest) {
  ConsoleLines console;
  quest.isBroken = true;
  EXPECT_EQ(Count(LevelType::Default, true).coins, 25);
  EXPECT_EQ(player.User().LevelNum(), 2);
  EXPECT_THAT(console.Take(), testing::HasSubstr("CollectKeys failed to count a win"));
}

}  // namespace
}  // namespace Tilvane
