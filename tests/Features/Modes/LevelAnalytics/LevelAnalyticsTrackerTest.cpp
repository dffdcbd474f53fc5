/*
 * Checks the text of the start and finish events that the level tracker logs. A test builds a
 * LevelPlayer, edits the user or level record the tracker reads, sends events through the tracker
 * and then matches parts of the logged lines. The payload describes the level, while numbers,
 * times and tile lists can come from those records, so the records must be set before an event is
 * sent.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "Features/Common/Config/RemoteConfigs.h"
#include "Features/Modes/LevelAnalytics/LevelAnalyticsTracker.h"
#include "Support/LevelPlayer.h"

namespace Tilvane {
namespace {

using testing::AllOf;
using testing::Each;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::Not;

// A win changes the records before its finish event goes out, so a number read carelessly at that
// moment would be one too high. With two completed dates, a daily level is number 3. Winning stage
// 2 adds a third date, and the finish must still say 3, not 4.
TEST(LevelAnalyticsTrackerTest, StartAndFinishAgreeOnTheLevelNumberOnEveryWayOut) {
  LevelPlayer player(5);
  auto& tracker = player.Get<LevelAnalyticsTracker>();
  Record::UserData& user = player.User().UserData();
  user.dailyData.completedDates = {"01032026", "02032026"};
  user.pictureLevelsData.levelId = 7;
  const struct {
    CoreStatePayload payload;
    int number;
    std::function<void()> countWin;
  } cases[] = {
      {{.levelNumber = 5}, 5, [&] { player.User().UpdateLevelId(); }},
      {{.levelType = LevelType::Daily, .stage = 1}, 3, [] {}},
      {{.levelType = LevelType::Daily, .stage = 2}, 3, [&] { user.dailyData.completedDates.emplace_back(); }},
      {{.levelNumber = 10, .levelType = LevelType::Events, .stage = 2}, 11, [] {}},
      {{.levelNumber = 7, .levelType = LevelType::Picture}, 7, [&] { ++user.pictureLevelsData.levelId; }},
  };
  for (const auto& [payload, number, countWin] : cases) {
    player.Events().all.clear();
    tracker.SendStartLevel(payload, "main");
    for (const char* result : {"quit", "fail"}) tracker.SendFinishLevel(payload, {.result = result});
    // Quit and fail are sent before the win is counted and the win after it, the order in which
    // the numbers could drift apart.
    countWin();
    tracker.SendFinishLevel(payload, {.result = "win"});
    // The trailing space ends the number, so that 5 does not match 50.
    const auto hasNumber = HasSubstr("level_num=" + std::to_string(number) + " ");
    EXPECT_THAT(player.Events().Of("g_start_level"), ElementsAre(hasNumber));
    EXPECT_THAT(player.Events().Of("g_finish_level"), ElementsAre(hasNumber, hasNumber, hasNumber));
  }
}

// Stage and page count from zero in the payload and from one in the event: page 1 becomes phase 2
// and stage 2 becomes stage 3.
TEST(LevelAnalyticsTrackerTest, AnEventLevelTellsItsPictureAndStage) {
  LevelPlayer player;
  player.Get<LevelAnalyticsTracker>().SendStartLevel(
      {.levelType = LevelType::Events, .stage = 2, .eventId = "27_Kites", .eventPage = 1}, "main");
  EXPECT_THAT(player.Events().Of("g_start_level").back(),
              HasSubstr("liveops_id='27_Kites' phase_num=2 stage_num=3 "));
}

// Both times lie exactly between two whole seconds. Rounding half up would give 13 and 14, and
// cutting off would give 12 and 13.
TEST(LevelAnalyticsTrackerTest, APictureLevelsTimeIsRoundedToEven) {
  LevelPlayer player;
  player.Events().all.clear();
  for (const float seconds : {12.5f, 13.5f}) {
    player.User().UserData().pictureLevelsData.savedTime = seconds;
    player.Get<LevelAnalyticsTracker>().SendStartLevel(
        {.levelType = LevelType::Picture, .isPictureLevel = true}, "main");
  }
  EXPECT_THAT(player.Events().Of("g_start_level"),
              ElementsAre(HasSubstr("time_left=12 "), HasSubstr("time_left=14 ")));
}

// The timer is switched off, so no remaining time may appear. The record holds double-sided tiles
// in both passes, yet the anagram pass must leave them out and report the two cipher hints
// instead.
TEST(LevelAnalyticsTrackerTest, AFinishNamesWhatIsSpecialAboutTheLevel) {
  LevelPlayer player(1,
                     {.configure = [](Config::RemoteConfigs& configs) { configs.timer.isEnabled = false; }});
  Record::LevelData& level = *player.User().LevelData();
  level.doubleSided = true;
  level.doubleSidedTiles = {"Left", "Right"};
  for (const bool isAnagram : {false, true}) {
    level.isAnagramLevel = isAnagram;
    player.Get<LevelAnalyticsTracker>().SendFinishLevel(
        {}, {.result = "quit", .hintsUsed = 1, .cipherHintsUsed = 2, .categoryHintsUsed = 3});
  }
  const auto finishes = player.Events().Of("g_finish_level");
  EXPECT_THAT(finishes, ElementsAre(AllOf(HasSubstr("double_tiles_amount=2"), Not(HasSubstr("anagram"))),
                                    AllOf(HasSubstr("hints_anagram_use=2"), Not(HasSubstr("double_tiles")))));
  EXPECT_THAT(finishes, Each(AllOf(HasSubstr("hints_use=1"), HasSubstr("hints_category_use=3"),
                                   Not(HasSubstr("time_left")))));
}

// The record is as double-sided as in the test above, so the locale list in the configuration is
// what keeps the field out.
TEST(LevelAnalyticsTrackerTest, DoubleSidedTilesAreNotReportedWhereTheyAreSwitchedOff) {
  LevelPlayer player(
      1, {.configure = [](Config::RemoteConfigs& configs) { configs.doubleSidedTilesData.locale = {"FR"}; }});
  Record::LevelData& level = *player.User().LevelData();
  level.doubleSided = true;
  level.doubleSidedTiles = {"Left", "Right"};
  player.Get<LevelAnalyticsTracker>().SendFinishLevel({}, {.result = "quit"});
  EXPECT_THAT(player.Events().Of("g_finish_level"), ElementsAre(Not(HasSubstr("double_tiles"))));
}

}  // namespace
}  // namespace Tilvane
