#include <gmock/gmock.h>

#include "Engine/Scene/RawInput.h"
#include "Features/Meta/ChestQuest/ChestQuestDataProvider.h"
#include "Features/Modes/Daily/DailyChallengeManager.h"
#include "Features/Modes/Events/EventsService.h"
#include "Features/Shell/Developer/Cheats/DebugConsole.h"
#include "Support/RegularPlayer.h"

namespace Tilvane {
namespace {

// In the menu of a developer build.
class Tester : public RegularPlayer {
 public:
  explicit Tester(PlayerSetup setup = {}) : RegularPlayer((setup.isDeveloper = true, setup)) {}

  void Use(std::string_view label, double value = 0) { Get<CheatConsole>().Entry(label).Use(value); }
  void Type(std::initializer_list<std::string_view> keys) {
    for (const std::string_view key : keys) Engine::RawInput::Get().KeyPressed(key);
    Wait(0.1);
  }
  void SkipTo(int level) {
    User().UpdateLevelId(level);
    User().UserData().pictureLevelsData.requiredPictureLevelStartPopUp = false;
    Launch();
  }
};

TEST(CheatsTest, ThePlayersBuildHasNoConsole) {
  Player player;
  Engine::RawInput::Get().KeyPressed(DebugConsole::Key);
  EXPECT_FALSE(player.TheGame().Scene().Root().FindBelow(DebugConsole::Address));
}

TEST(CheatsTest, ALevelIsTypedIntoTheConsoleAndNeverLiesBelowOne) {
  Tester tester;
  tester.Type({DebugConsole::Key});
  tester.Tap("Select Level");
  tester.Type({"3", "A", "7", "Backspace", "0", "Keypad 0", "Return"});
  tester.Wait(2);
  EXPECT_EQ(tester.Text("Select Level/value"), "300");
  tester.Tap("DebugConsole/close");
  EXPECT_TRUE(tester.Find("field"));
  tester.Kill();
  tester.Launch();
  EXPECT_EQ(tester.User().LevelNum(), 300);

  tester.Use("Select Level", -4);
  EXPECT_EQ(tester.User().UserData().lastMapLevelId, 1);
  tester.Wait(2);
  tester.GoToMenu();
  tester.Use("Select Picture Level", 0);
  EXPECT_EQ(tester.User().UserData().pictureLevelsData.levelId, 1);
}

TEST(CheatsTest, LevelsAreWonOnlyWhileOneIsPlayed) {
  Tester tester;
  tester.Use("Win Current Level");
  tester.Use("Complete Level");
  tester.Wait(2);
  EXPECT_EQ(tester.User().LevelNum(), 6);
  tester.Use("Win Current Level");
  tester.WaitFor("WinScreen");
  tester.Use("Win Current Level");
  EXPECT_EQ(tester.User().LevelNum(), 7);

  tester.Wait(2);
  tester.Use("Auto Complete From Next Level", 1);
  tester.OpenLevel();
  tester.Use("Auto Complete From Next Level", 0);
  tester.WaitUntil([&] { return tester.User().LevelNum() == 8 && tester.Find("WinScreen"); });
}

TEST(CheatsTest, AnEventIsBroughtToOneLevelBeforeTheEndOfAPartOrOfAll) {
  Tester tester({.hasSeasonalEvents = true});
  tester.Use("Event: Complete");  // there is none yet
  tester.SkipTo(30);
  const IEventsPersistent& event = tester.Get<EventsService>().Persistent;
  ASSERT_TRUE(event.IsEventActive());
  tester.Use("Event: Leave Last Level Of Part");
  EXPECT_EQ(event.GetNumOfCompletedLevels(), 8);
  tester.Use("Event: Leave Last Level");
  EXPECT_EQ(event.GetNumOfCompletedLevels(), 49);
  EXPECT_FALSE(event.IsLevelComplete(49));
  tester.Use("Event: Complete");
  EXPECT_TRUE(event.IsEventFullyCompleted());
}

TEST(CheatsTest, AFullChestPays) {
  Tester tester;
  tester.SkipTo(30);
  const auto quest = [&] { return tester.Get<ChestQuestDataProvider>().ChestQuestData(); };
  tester.Use("Chest Quest: Leave Last Level");
  EXPECT_EQ(quest().savedKeysCount + quest().distributedKeys.at(quest().completeLevelsCount),
            quest().averageKeysCount);

  const int hints = tester.Hints();
  tester.Use("Chest Quest: Complete");
  tester.Launch();
  tester.Tap("ChestQuestWidgetButton");
  tester.TapWhenReady("ChestQuestPopup/closeButton");
  EXPECT_EQ(tester.Hints(), hints + quest().hintsAmount);
}

TEST(CheatsTest, TwoDailyMonthsLackOneDayEachWithinTheYear) {
  for (const auto& [date, days] :
       {std::pair{"2026-03-15 12:00", 14 + 27}, {"2026-03-31 12:00", 30 + 27}, {"2027-01-15 12:00", 14}}) {
    Tester tester({.date = date});
    tester.Use("Make Daily Month Almost Complete");
    EXPECT_EQ(tester.Get<DailyChallengeManager>().CalcTotalCompletedLevels(), days) << date;
  }
}

TEST(CheatsTest, EveryEntryButTheCrashesRunsWithoutAnError) {
  Tester tester;
  testing::internal::CaptureStderr();
  for (auto& section : tester.Get<CheatConsole>().Sections()) {
    for (CheatEntry& entry : section.entries) {
      if (entry.Label().ends_with("Crash")) continue;
      entry.Use(entry.Value());
      const auto& notifier = tester.Get<ChangeRootStateNotifier>();
      if (!notifier.isChangingState) continue;
      tester.WaitUntil([&] { return !notifier.isChangingState; });
      tester.GoToMenu();
    }
  }
  EXPECT_EQ(testing::internal::GetCapturedStderr(), "");
}

}  // namespace
}  // namespace Tilvane
