/*
 * Plays the weekly key quest through the menu, the level and the win screen, and drives its
 * service directly where playing would take too long. Winning levels brings keys, enough keys make
 * the chest due, and opening it pays hints and coins once; a quest that ends without enough keys
 * is lost. The fixture notes hints and coins at the start, so that ExpectChests can count paid
 * chests by the difference. A quest has to be announced, as in AcceptQuest, before its keys are
 * available.
 */
#include <gmock/gmock.h>

#include "Features/Meta/ChestQuest/ChestQuestService.h"
#include "Features/Meta/ChestQuest/ChestQuestSettings.h"
#include "Features/Puzzle/Pause/PauseScreen.h"
#include "Features/Shell/Developer/LocalBackend.h"
#include "Support/ChangedAssets.h"
#include "Support/ConsoleLines.h"
#include "Support/LiveConfigs.h"
#include "Support/RacePlayer.h"
#include "Support/RecordingSpeaker.h"
#include "Support/RecordingVibrator.h"
#include "Support/RegularPlayer.h"
#include "Support/Sight.h"

// The shipped quests run from Monday to Thursday. The tests begin on Tuesday, 10 March 2026.
namespace Tilvane {
namespace {

using testing::AllOf;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

constexpr int ChestHints = 3, ChestCoins = 50;

// Two levels with three keys and one.
void ShortQuest(Config::RemoteConfigs& config) {
  config.streakData.enabled = false;
  config.currencyData.sourceChest = ChestCoins;
  config.chestQuestData.activateAfterLevel = 4;
  config.chestQuestData.hints = ChestHints;
  config.chestQuestData.keys = 4;
  config.chestQuestData.levelCounter = 2;
}

class ChestQuestTest : public testing::Test {
 protected:
  ChestQuestService& Quest() { return player.Get<ChestQuestService>(); }
  std::size_t KeysOnBoard() {
    return Sight::VisibleBelow(player.TheGame().Scene().Root(), "ChestQuestKey").size();
  }

  void AcceptQuest() {
    player.TapWhenReady("ChestQuestStartPopup/mainButton");
    player.TapWhenReady("ChestQuestPopup/closeButton");
  }
  // Reports levels to the service without playing them, so no coins for a win are paid. Each
  // report hands over all keys of its level: with ShortQuest 3 and then 1, after which the popup
  // is due and the loop ends.
  void FindAllKeys() {
    while (!Quest().Data().requiredQuestPopup) Quest().LevelCompleted(Quest().KeysAmountForLevel());
  }
  void ExpectChests(int count) {
    EXPECT_EQ(player.Hints(), hintsBefore + count * ChestHints);
    EXPECT_EQ(player.Coins(), coinsBefore + count * ChestCoins);
  }

  // Both are declared before the player, whose container refers to them, and so outlive it.
  RecordingSpeaker speaker;
  RecordingVibrator phone;
  RegularPlayer player{{.configure = ShortQuest, .install = [&](Engine::ContainerBuilder& builder) {
                          builder.Replace<Engine::ISpeaker>(speaker);
                          builder.Replace<Velmora::Vibrator>(phone);
                        }}};
  // Must stay below the player: members are set up in the order of declaration, and these read it.
  int hintsBefore = player.Hints(), coinsBefore = player.Coins();
};

TEST_F(ChestQuestTest, KeysFromTwoLevelsOpenTheChest) {
  ConsoleLines console;
  EXPECT_THAT(player.Events().Of("g_liveops_start"),
              Contains("liveops_id='chest_quest_2026-03-09' start_date='2026/03/09' end_date='2026/03/12' "
                       "placement='main'"));
  player.TapWhenReady("ChestQuestStartPopup/mainButton");
  EXPECT_EQ(player.Text("ChestQuestPopup/counter"), "0/4");
  EXPECT_EQ(player.Text("playLabel"), "Play level 5");
  player.TapWhenReady("ChestQuestPopup/playButton");
  player.Wait(3);
  EXPECT_EQ(KeysOnBoard(), 3);
  player.Win();
  player.Wait(2);
  EXPECT_EQ(player.Text("chest-quest/keys"), "3/4");
  EXPECT_THAT(player.Events().Of("g_finish_level"),
              ElementsAre(HasSubstr("liveops_id='2026-03-09' liveops_keys=3")));

  player.Tap("chest-quest");
  player.TapWhenReady("ChestQuestPopup/playButton");
  player.Wait(3);
  EXPECT_EQ(KeysOnBoard(), 1);
  EXPECT_EQ(Quest().LastCollectedKeysCount(), 0);
  player.Win();
  player.Wait(4);
  EXPECT_TRUE(player.Find("chest-quest/notification"));
  // The finish is reported when the keys are complete, before the chest is opened.
  EXPECT_THAT(player.Events().Of("g_liveops_finish"),
              ElementsAre(AllOf(HasSubstr("result='win'"), HasSubstr("hint_amount=3 time_left="),
                                HasSubstr("liveops_keys=4"))));

  // The two wins paid coins of their own, so the count starts afresh just before the chest.
  coinsBefore = player.Coins();
  player.Tap("chest-quest");
  player.WaitFor("chestOpen");
  player.TapWhenReady("ChestQuestPopup/playButton");
  player.Wait(4);
  ExpectChests(1);
  EXPECT_EQ(player.Text("currencyText"), std::to_string(player.Coins()));
  EXPECT_TRUE(player.Find("WinScreen"));
  EXPECT_FALSE(player.Find("chest-quest"));
  EXPECT_FALSE(Quest().IsQuestActive());
  // Four taps, four events: the button under the opened chest is named playButton too, but it
  // closes the popup and is reported as a close.
  EXPECT_THAT(player.Events().Of("g_popup_action"),
              ElementsAre(HasSubstr("'chest_quest_start' placement='main' action='close'"),
                          HasSubstr("action='play'"), HasSubstr("action='play'"),
                          HasSubstr("'chest_quest' placement='main' action='close'")));

  player.Tap("next-level");
  player.Wait(3);
  EXPECT_EQ(KeysOnBoard(), 0);
  EXPECT_EQ(console.Take(), "");
  player.ComeBackOn("2026-03-16 09:00");
  EXPECT_TRUE(player.Find("ChestQuestStartPopup"));
  ExpectChests(1);
}

TEST_F(ChestQuestTest, AResumedLevelKeepsItsKeysUntilTheQuestEnds) {
  AcceptQuest();
  player.OpenLevel();
  player.Wait(2);
  while (KeysOnBoard() == 3) player.PlayCategory();
  // At least one key has been taken and one has to be left, or the resumed level would have
  // nothing to keep.
  const std::size_t left = KeysOnBoard();
  ASSERT_GT(left, 0);

  player.Kill();
  // The launch in 2020 lies before the quest began and must not end it.
  for (const char* date : {"2020-01-01 00:00", "2026-03-10 13:00"}) {  // the clock's battery is empty
    player.SetDate(date);
    player.Launch();
  }
  player.Tap("ChestQuestWidgetButton");
  player.Wait(0.5);
  EXPECT_EQ(player.Text("playLabel"), "Continue level 5");
  player.TapWhenReady("ChestQuestPopup/playButton");
  player.Wait(3);
  EXPECT_EQ(KeysOnBoard(), left);

  // Friday is past the quest's last day, so the same unfinished level shows no keys.
  player.ComeBackOn("2026-03-13 09:00");
  player.OpenLevel();
  player.Wait(2);
  EXPECT_EQ(KeysOnBoard(), 0);
}

TEST_F(ChestQuestTest, TheChestPaysOnceWhereverTheGameIsKilled) {
  AcceptQuest();
  // Hands over 3 of the 4 keys without a level being played, so the player is still on level 5 and
  // its win brings the last key.
  Quest().LevelCompleted(Quest().KeysAmountForLevel());
  player.OpenLevel();
  player.Wait(2);
  ASSERT_EQ(player.User().LevelNum(), 5);
  ASSERT_TRUE(player.Find("tiles"));
  const int coinsInLevel = player.Coins();

  player.KillAtEveryFrame(
      [&] {
        player.Win();
        player.TapWhenReady("chest-quest");
        player.TapWhenReady("ChestQuestPopup/closeButton");
        player.Wait(3);
      },
      [&] {
        // The kill may come before or after the chest was opened; if the widget is still there,
        // tapping it pays a chest that is due.
        if (player.TryTap("ChestQuestWidgetButton")) player.TapWhenReady("ChestQuestPopup/closeButton");
        const bool isWon = player.User().LevelNum() == 6;
        // A win pays 25 coins by itself, so a won level has to show 25 + 50 = 75 more in all and
        // an unfinished one none.
        coinsBefore = coinsInLevel + (isWon ? 25 : 0);
        ExpectChests(isWon ? 1 : 0);
        EXPECT_FALSE(Quest().OpenChest(false));
      });
}

TEST_F(ChestQuestTest, WithCoinsSwitchedOffTheChestOpensWithItsFanfareAndPaysOnlyHints) {
  AcceptQuest();
  FindAllKeys();
  // The chest is filled while coins are on and opened after the switch; the launch in between
  // picks up the new setup.
  player.Setup().configure = [](Config::RemoteConfigs& config) {
    ShortQuest(config);
    config.currencyData.enabled = false;
  };
  player.Launch();
  const int coins = player.Coins();
  speaker.played.clear();
  phone.played.clear();
  player.Tap("ChestQuestWidgetButton");
  player.WaitFor("chestOpen");
  player.Wait(1);
  EXPECT_TRUE(player.Find("ChestQuestPopup/hints"));
  EXPECT_FALSE(player.Find("coinReward"));
  EXPECT_THAT(speaker.played,
              testing::IsSupersetOf({HasSubstr("PopupOpened"), HasSubstr("WinScreenOpened")}));
  using enum HapticsType;  // the tap and the popup are felt in the player's click style
  EXPECT_THAT(phone.played, ElementsAre(Selection, Selection, Success));

  player.TapWhenReady("ChestQuestPopup/playButton");
  EXPECT_FALSE(player.Find("ChestQuestWidgetButton"));
  player.Kill();
  player.Launch();
  EXPECT_EQ(player.Hints(), hintsBefore + ChestHints);
  EXPECT_EQ(player.Coins(), coins);
  EXPECT_THAT(player.Events().Of("g_item_collected"), ElementsAre(HasSubstr("'booster_hint'")));
}

TEST_F(ChestQuestTest, AChestLeftShutOpensBeforeTheNextQuestStarts) {
  AcceptQuest();
  FindAllKeys();
  player.Quit();
  player.SetDate("2026-03-16 09:00");
  player.Setup().configure = [](Config::RemoteConfigs& config) {
    ShortQuest(config);
    config.currencyData.enableDailyReward = false;
    // The new quest promises 9 hints, yet the old chest still pays the 3 it was filled for.
    config.chestQuestData.hints = 9;
  };
  player.Launch();
  player.WaitFor("chestOpen");
  EXPECT_FALSE(player.Find("ChestQuestPopup/timer"));
  player.TapWhenReady("ChestQuestPopup/playButton");
  AcceptQuest();
  ExpectChests(1);
  player.Launch();
  ExpectChests(1);
}

TEST_F(ChestQuestTest, OpeningOneChestLeavesTheOtherDue) {
  AcceptQuest();
  FindAllKeys();
  player.OpenLevel();
  player.SetDate("2026-03-16 09:00");
  // The week changes in the middle of a level, so the service is told to look at the schedule
  // directly.
  Quest().CheckActiveQuestInSchedule();
  EXPECT_FALSE(Quest().AreKeysAvailable()) << "The new quest has not been announced yet.";
  EXPECT_FALSE(Quest().OpenChest(false));
  FindAllKeys();
  // True opens the chest of the ended quest, false that of the current one; each pays at the first
  // call and refuses the second.
  for (const bool isPreviousResult : {true, false}) {
    EXPECT_TRUE(Quest().OpenChest(isPreviousResult));
    EXPECT_FALSE(Quest().OpenChest(isPreviousResult));
  }
  ExpectChests(2);
}

TEST_F(ChestQuestTest, AQuestThatWasNeverAnnouncedIsNotLost) {
  AcceptQuest();
  FindAllKeys();
  Quest().SaveKeys();
  Quest().OpenChest(false);
  player.OpenLevel();
  player.SetDate("2026-03-16 09:00");
  Quest().CheckActiveQuestInSchedule();
  ASSERT_TRUE(Quest().IsQuestAvailable());
  // Another week passes and the quest of the 16th was never shown, so it ends without a lose popup
  // or a finish event; the one event belongs to the first quest.
  player.ComeBackOn("2026-03-23 09:00");
  EXPECT_FALSE(player.Find("ChestQuestLosePopup"));
  AcceptQuest();
  EXPECT_EQ(player.Events().Of("g_liveops_finish").size(), 1);
}

TEST_F(ChestQuestTest, AnOpenMenuSeesTheQuestEndAndTheNextOneStart) {
  AcceptQuest();
  Quest().LevelCompleted(3);
  // The quest ends with Thursday, so the first moment of Friday is enough, and the menu notices it
  // without a launch.
  player.SetDate("2026-03-13 00:00");
  player.TapWhenReady("ChestQuestLosePopup/mainButton");
  EXPECT_FALSE(player.Find("ChestQuestWidgetButton"));
  EXPECT_THAT(player.Events().Of("g_liveops_finish"),
              ElementsAre(AllOf(HasSubstr("result='lose'"), HasSubstr("hint_amount=0 liveops_keys=3"))));

  player.SetDate("2026-03-16 00:00");
  AcceptQuest();
  // Monday 00:00 to the end of Thursday are four days, of which a few moments have passed.
  EXPECT_EQ(player.Text("ChestQuestWidgetButton/countdown"), "3 d 23 h");
  ExpectChests(0);
}

TEST_F(ChestQuestTest, OnTheWinScreenThePopupsWaitForTheCoinsAndLeadIntoTheNextLevel) {
  AcceptQuest();
  player.OpenLevel();
  player.Wait(2);
  player.SetDate("2026-03-16 09:00");
  player.Win();
  ASSERT_TRUE(player.WaitFor("WinScreen/flight"));
  EXPECT_FALSE(player.Find("ChestQuestLosePopup"));

  player.TapWhenReady("ChestQuestLosePopup/mainButton");
  player.TapWhenReady("ChestQuestStartPopup/mainButton");
  player.TapWhenReady("ChestQuestPopup/playButton");
  player.Wait(3);
  EXPECT_EQ(player.Text("title"), "Level 6");
  EXPECT_EQ(KeysOnBoard(), 3);
}

TEST(ChestQuestDuringARaceTest, TheFirstTapOnTheWidgetAnnouncesTheQuest) {
  RacePlayer player(
      WithRaces({.hasStreakAndChestQuest = true, .configure = [](Config::RemoteConfigs& config) {
                   ShortQuest(config);
                   config.chestQuestData.activateAfterLevel = 0;
                   config.currencyData.enableDailyReward = false;
                 }}));
  // An hour before the quest begins, so that the race is already running when Monday comes.
  player.SetDate("2026-03-08 23:00");
  player.StartRace();
  player.Race().SetRaceTutorialShown();
  player.SetDate("2026-03-09 01:00");
  player.ReloadMenu();
  player.Wait(2);
  ASSERT_FALSE(player.Find("ChestQuestStartPopup")) << "the race holds it back";
  player.Tap("ChestQuestWidgetButton");
  player.WaitFor("ChestQuestStartPopup");
  player.Wait(1);
  player.Tap("ChestQuestStartPopup/mainButton");
  EXPECT_TRUE(player.WaitFor("ChestQuestPopup"));
  EXPECT_TRUE(player.Get<ChestQuestService>().AreKeysAvailable());
}

TEST(ChestQuestPastTheLastLevelTest, OfflinePlaySaysThatNewLevelsNeedAConnection) {
  LocalBackend backend;
  RegularPlayer player({.backend = &backend, .configure = ShortQuest});
  player.TapWhenReady("ChestQuestStartPopup/mainButton");
  player.TapWhenReady("ChestQuestPopup/closeButton");
  // A number far beyond the levels that exist, so the next one would have to be fetched.
  player.User().UpdateLevelId(100000);
  player.OpenLevel();
  player.Wait(1);
  player.TheGame().Scene().Root().Get<PauseScreen>("PauseScreenWithAudio").WinButtonClick();
  player.TapWhenReady("NoInternetConnectionPopup/noButton");
  player.TapWhenReady("chest-quest");
  player.TapWhenReady("ChestQuestPopup/playButton");
  EXPECT_TRUE(player.WaitFor("NoInternetConnectionPopup"));
}

TEST_F(ChestQuestTest, MissingTemplatesCostNoChestAndStopNoLevel) {
  AcceptQuest();
  ChangedAssets assets;
  assets.Remove("ChestQuestKey");
  assets.Remove("ChestQuestPopup");
  player.Setup().assets = assets.Path();
  ConsoleLines console;
  player.Launch();
  player.OpenLevel();
  player.Wait(2);
  EXPECT_TRUE(player.Find("tiles"));
  EXPECT_EQ(KeysOnBoard(), 0);

  FindAllKeys();
  player.GoToMenu();
  player.Tap("ChestQuestWidgetButton");
  player.Wait(1);
  // Without its popup the chest stays shut and unpaid, and the flag keeps it due for later.
  ExpectChests(0);
  EXPECT_TRUE(Quest().Data().requiredQuestPopup);
  EXPECT_THAT(player.Buttons(), Contains(player.Find("ChestQuestWidgetButton")));
  player.Quit();
}

TEST_F(ChestQuestTest, TheSettingsFollowTheLevelAndTheSegment) {
  const auto& settings = player.Get<ChestQuestSettings>();
  Config::RemoteConfigs& config = LiveConfigs(player);
  // The third value of a row is the number of keys that the cases expect, 10 or 30. A segment
  // without a row of its own gets the first one.
  config.chestQuestSegmentedData.chestQuestSegmentedInfoList = {{"slow", 1, 10, 5}, {"fast", 2, 30, 12}};
  config.segmentationData.locale = {"EN"};
  const struct {
    bool isSegmented;
    const char* segment;
    bool isEnabled;
    int keys;
  } cases[] = {
      {false, "fast", true, 4}, {true, "", false, 4}, {true, "other", true, 10}, {true, "fast", true, 30}};
  for (const auto& [isSegmented, segment, isEnabled, keys] : cases) {
    config.segmentationData.enabled = isSegmented;
    player.User().SetPlayerSegmentedID(segment);
    EXPECT_EQ(settings.IsEnabled(), isEnabled) << segment;
    EXPECT_EQ(settings.Terms().averageKeysCount, keys) << segment;
  }
  // The player on level 5 has completed 4 levels, which satisfies a limit of 4 but not one of 5.
  config.chestQuestData.activateAfterLevel = 5;
  EXPECT_FALSE(settings.IsEnabled());
}

TEST_F(ChestQuestTest, WithoutKeysThereIsNoQuest) {
  ConsoleLines console;
  LiveConfigs(player).chestQuestData.keys = 0;
  // The quest under way already has its keys, so the setting is tried on the one of the next week.
  player.SetDate("2026-03-16 09:00");
  player.Events().all.clear();
  Quest().CheckActiveQuestInSchedule();
  EXPECT_FALSE(Quest().IsQuestAvailable());
  EXPECT_THAT(player.Events().Of("g_liveops_start"), IsEmpty());
}

TEST_F(ChestQuestTest, ADeletedFileStaysDeleted) {
  const auto file = player.DataFolder() / "chest_quest_data.sav";
  ASSERT_TRUE(exists(file));
  Quest().ClearData();
  // Completing a level and quitting are both occasions to save; neither may write the file again.
  Quest().LevelCompleted(1);
  player.Quit();
  EXPECT_FALSE(exists(file));
}

}  // namespace
}  // namespace Tilvane
