/*
 * Checks who is offered a race, when it can be accepted, and what its end pays and reports. An
 * offer needs an open window and a won level; Look brings it up, Accept or StartRace takes it, and
 * Collect closes a finished race. With the shipped rules a race lasts ten hours and goes to ten
 * levels. Coins, hints, saved state and recorded events are compared, so a prize paid twice would
 * show.
 */
#include <gmock/gmock.h>

#include "Features/Meta/Race/RaceConfigDataProvider.h"
#include "Modules/Clock/DateTimeWrapper.h"
#include "Support/ChangedAssets.h"
#include "Support/LiveConfigs.h"
#include "Support/RacePlayer.h"

namespace Tilvane {
namespace {

using namespace std::chrono_literals;
using enum RaceState;
using testing::AllOf;
using testing::ElementsAre;
using testing::HasSubstr;

TEST(RaceServiceTest, IsOnlyThereForThePlayersThatTheConfigurationNames) {
  RacePlayer player;
  using Configs = Config::RemoteConfigs;
  // Turns segments on and puts the player into one. An unlisted id falls back on the first segment
  // with its goal of 4, while a listed one that is switched off gives no race, although it names a
  // goal of 9.
  const auto segmented = [&](Configs& c, const char* id) {
    c.segmentationData.enabled = true;
    c.segmentationData.locale = {"EN"};
    c.raceSegmentedDataRemake.raceSegmentedInfosRemake = {
        {"low", {true, 4}}, {"high", {true, 20}}, {"off", {false, 9}}};
    player.User().UserData().segmentedId = id;
  };
  const struct {
    const char* name;
    std::function<void(Configs&)> change;
    int goal;  // 0 for no race
  } cases[] = {
      {"as shipped", [](Configs&) {}, 10},
      {"switched off", [](Configs& c) { c.raceDataRemake.raceRulesRemake.enabled = false; }, 0},
      {"another language", [](Configs& c) { c.raceDataRemake.locale = {"DE"}; }, 0},
      {"a level too early", [](Configs& c) { c.raceDataRemake.minLevelProgressToStart = 2; }, 0},
      {"no rules", [](Configs& c) { c.raceDataRemake.raceRivalRules.clear(); }, 0},
      {"no prizes", [](Configs& c) { c.raceDataRemake.raceRewardData.clear(); }, 0},
      {"a segment", [&](Configs& c) { segmented(c, "high"); }, 20},
      {"an unknown segment", [&](Configs& c) { segmented(c, "new"); }, 4},
      {"a segment without races", [&](Configs& c) { segmented(c, "off"); }, 0},
      {"no segment yet", [&](Configs& c) { segmented(c, ""); }, 0},
  };
  // A copy, from which each case starts again. The player's segment id is not part of it, so the
  // segment cases set their own.
  const Configs original = LiveConfigs(player);
  const auto& config = player.Get<RaceConfigDataProvider>();
  for (const auto& [name, change, goal] : cases) {
    change(LiveConfigs(player) = original);
    EXPECT_EQ(config.IsRaceEnabled() ? config.RaceGoalRaw() : 0, goal) << name;
  }
}

TEST(RaceServiceTest, IsOfferedAfterAWinOnceInEachWindow) {
  RacePlayer player;
  EXPECT_EQ(player.Look(), Disabled);
  EXPECT_FALSE(player.Accept());
  player.WinLevels(1);
  EXPECT_EQ(player.Look(), Enabled);
  player.SetDate("2026-03-09 00:00");
  EXPECT_EQ(player.Look(), Disabled);

  player.SetDate("2026-03-13 00:01");
  player.StartRace();
  player.WinLevels(10);
  player.Collect();
  player.WinLevels(1);
  EXPECT_EQ(player.Look(), Disabled);

  // Started a minute before Sunday's midnight, the race still has an hour to run nine hours later.
  player.SetDate("2026-03-22 23:59");
  player.StartRace();
  player.SkipTime(9h);
  EXPECT_EQ(player.Look(), Running) << "a race outlasts its window";
}

TEST(RaceServiceTest, AStartThatFailsKeepsTheWonLevel) {
  ChangedAssets assets;
  assets.Write("RaceNicknames", R"({"nicknames":["a","b","b"," "]})");
  RacePlayer player(WithRaces({.assets = assets.Path()}));
  player.WinLevels(1);
  // The first date lies in the window, but the file has two different names for four rivals. By
  // the second date the window has closed on the open offer. Both times the won level stays, so
  // another look within a window can offer the race again.
  for (const char* date : {"2026-03-06 13:00", "2026-03-09 13:00"}) {
    EXPECT_EQ(player.Look(), Enabled);
    player.SetDate(date);
    EXPECT_FALSE(player.Accept());
    EXPECT_EQ(player.Race().CurrentRaceState(), Disabled);
    EXPECT_EQ(player.Data().raceLevelCompletedForStart, 1);
  }
}

TEST(RaceServiceTest, StartsItsTimeAgainWhenAClockThatRanAheadIsPutRight) {
  RacePlayer player;
  player.SetDate("2027-03-05 12:00");
  player.StartRace();
  // Left as it was, the race would end in 2027. The look starts its ten hours anew at 12:00, which
  // makes 22:00 the end.
  player.SetDate("2026-03-06 12:00");
  player.Look();
  player.SkipTime(61min);
  const auto race = player.Race().GetWidgetRaceDataContainer();
  EXPECT_EQ(race.raceMembers[0].levelProgress, 5);
  EXPECT_EQ(Velmora::ToText(race.targetTime, "yyyy-MM-dd HH:mm"), "2026-03-06 22:00");
}

TEST(RaceServiceTest, PaysAndReportsAFinishedRaceOnce) {
  RacePlayer player(WithRaces({.configure = [](Config::RemoteConfigs& config) {
    config.raceDataRemake.raceRewardData[0].rewards = {{RewardType::GameCurrency, 7}};
  }}));
  const int coins = player.Coins(), hints = player.Hints();
  player.StartRace();
  player.SkipTime(125min);
  player.WinLevels(10);
  const auto race = player.Race().GetCurrentRaceDataContainer();
  EXPECT_EQ(race.RewardsOf(1).size(), 1) << "no second coin prize";
  player.Events().all.clear();

  // The state is set by hand: while it is Running nothing may be paid, and once it is Finished the
  // first call pays and closes the race, so the second has no effect.
  player.Data().raceState = Running;
  player.Race().FinishRace(race, 2, LevelType::Default);
  EXPECT_EQ(player.Coins(), coins);
  player.Data().raceState = Finished;
  for (int i = 0; i < 2; ++i) player.Race().FinishRace(race, 2, LevelType::Default);
  EXPECT_EQ(player.Coins(), coins + 100);
  EXPECT_EQ(player.Hints(), hints + 2);
  EXPECT_EQ(player.Race().CurrentRaceState(), Disabled);

  EXPECT_THAT(player.Events().Names(),
              ElementsAre("g_item_collected", "g_item_collected", "g_liveops_finish", "g_race_finish"));
  // item_amount is the balance after the payment, not the two hints that were added.
  EXPECT_THAT(player.Events().Of("g_item_collected")[0],
              AllOf(HasSubstr("'booster_hint'"), HasSubstr("item_amount=" + std::to_string(hints + 2)),
                    HasSubstr("'race'"), HasSubstr("'race_result'"), HasSubstr("'Default'")));
  // 125 minutes are 7500 seconds. time_left is matched by its first digits, since ten hours less
  // 7500 seconds leave about 28500.
  EXPECT_THAT(player.Events().Of("g_liveops_finish")[0],
              AllOf(HasSubstr("liveops_id='race_March6_2026' result='win' sec_count=7500"),
                    HasSubstr("hint_amount=2 liveops_categories=10 time_left=28")));
  EXPECT_THAT(player.Events().Of("g_race_finish")[0],
              HasSubstr("levels_amount=10 race_result='win' final_time=125 final_place=2"));
}

TEST(RaceServiceTest, ALevelWonAfterTheEndCountsButChangesNoPlace) {
  RacePlayer player;
  const int coins = player.Coins();
  player.StartRace();
  EXPECT_THAT(
      player.Events().Of("g_liveops_start"),
      ElementsAre(AllOf(HasSubstr("liveops_id='race_March6_2026' start_date='2026/03/06 12:00:"),
                        HasSubstr("end_date='2026/03/06 22:00:"), HasSubstr("placement='event_popup'"))));
  // Four levels are won in time. The first of the two late ones still counts, which makes the
  // reported 5, and the second does not. The place stays what it was when the time ran out.
  player.WinLevels(4);
  player.SkipTime(10h);
  player.WinLevels(2);
  player.Collect();
  EXPECT_EQ(player.Coins(), coins);
  EXPECT_THAT(player.Events().Of("g_liveops_finish"),
              ElementsAre(AllOf(HasSubstr("result='lose'"), HasSubstr("hint_amount=0"),
                                testing::Not(HasSubstr("time_left")))));
  EXPECT_THAT(player.Events().Of("g_race_finish"),
              ElementsAre(HasSubstr("levels_amount=5 race_result='lose' final_time=600 final_place=4")));
}

}  // namespace
}  // namespace Tilvane
