/*
 * Plays the picture levels from the menu through win, loss, purchase and restart, and checks that
 * they keep their own place and timer beside the main levels. Begin launches at level 15 with
 * known coins and prices and leaves the player inside the first picture level; tests go on from
 * there with the Tap, Solve and RunOutOfTime helpers. Results are read from the screen, the saved
 * record and the logged events. The tests at the end need no open level and use a plain
 * MenuPlayer, partly asking the services directly.
 */
#include <gmock/gmock.h>
#include <set>

#include "Engine/Widgets/Image.h"
#include "Engine/Widgets/Label.h"
#include "Features/Common/Navigation/ChangeRootStateNotifier.h"
#include "Features/Economy/Currency/CurrencyService.h"
#include "Features/Modes/PictureLevels/PictureLevelService.h"
#include "Features/Modes/PictureLevels/PictureLevelTimer.h"
#include "Features/Puzzle/Board/CategoryName.h"
#include "Support/ConsoleLines.h"
#include "Support/LevelPlayer.h"
#include "Support/LiveConfigs.h"
#include "Support/MenuPlayer.h"
#include "Support/ScriptedAds.h"

namespace Tilvane {
namespace {

using testing::AllOf;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::StartsWith;

constexpr int UnlimitedPrice = 150;
constexpr const char* Widget = "PictureLevelWidgetButton";

// A player on level 15 who has just come to the menu for the first time since picture levels opened.
class PictureLevelsTest : public testing::Test {
 protected:
  void Begin(const std::function<void(Config::RemoteConfigs&)>& change = [](auto&) {}) {
    const auto configure = [change](Config::RemoteConfigs& configs) {
      configs.currencyData.enableDailyReward = false;
      configs.currencyData.sourceInitial = 200;
      configs.currencyData.priceUnlimitedPictureTimer = UnlimitedPrice;
      configs.pictureLevelsData.hintTimeInSeconds = 4;
      // Runs after the defaults above, so a test can override them, for example the 200 starting
      // coins.
      change(configs);
    };
    player.emplace(15, PlayerSetup{.configure = configure, .install = ads.Installer()});
    player->Get<ChangeRootStateNotifier>().RequestMainMenu();
    Tap("PictureLevelStartPopup/mainButton");
    player->ReadTutorials();
  }

  void Settle() {
    // Gives a tap time to begin a transition, without which the next line would have nothing to
    // wait for.
    player->Wait(0.3);
    player->WaitForTransition();
    player->Wait(0.3);
  }
  void Tap(std::string_view button) {
    // A failed assert leaves this helper but not the test that called it. The two settles take at
    // least 1.2 seconds of game time, so a test that watches the timer closely taps through the
    // player instead.
    ASSERT_TRUE(player->WaitFor(button)) << button;
    Settle();
    player->Tap(button);
    Settle();
  }
  void Solve() {
    for (int move = 0; !player->Level().IsLevelComplete(); ++move) {
      // A bound against a level that never ends. Below, a move that completes a row is given 2.5
      // seconds instead of 0.35 before the next one.
      ASSERT_LT(move, 100);
      const int solved = player->Level().CompletedTotalCategoryCount();
      ASSERT_TRUE(player->PlayMove());
      player->Wait(player->Level().CompletedTotalCategoryCount() > solved ? 2.5 : 0.35);
    }
  }
  void RunOutOfTime() {
    // The countdown stands still until the first move; the 1000 seconds are then far more than the
    // limit of 216.
    player->PlayMove();
    Timer().Advance(1000);
    Settle();
    ASSERT_TRUE(player->Find("PictureLevelOutOfTimePopup"));
  }

  PictureLevelTimer& Timer() { return *player->Find("PictureLevelTimer")->Find<PictureLevelTimer>(); }
  std::string Shown() { return player->Find("timeText")->Find<Engine::Label>()->Text(); }
  Record::PictureLevelsData& Place() { return player->User().UserData().pictureLevelsData; }
  int Coins() { return player->Get<CurrencyService>().Core().Balance(); }

  // Declared first so that it outlives the player, whose services use it.
  ScriptedAds ads;
  std::optional<LevelPlayer> player;
};

TEST_F(PictureLevelsTest, AWinMovesOnlyThePictureSequenceOn) {
  Begin([](Config::RemoteConfigs& configs) { configs.applovinAds.adMinimumLevel.defaultValue = 0; });
  EXPECT_THAT(player->Events().Of("g_popup_show").back(), HasSubstr("'picture_mode_start'"));
  EXPECT_THAT(player->Events().Of("g_tutorial_step").back(),
              AllOf(HasSubstr("level_num=1 "), HasSubstr("step_order=2 tutorial_type='picture'")));
  EXPECT_EQ(player->Text("level-kind/kind"), "PICTURES");
  const std::string first = player->Level().levelUniqId;
  Solve();
  Tap("view-board");
  EXPECT_THAT(player->Find("rows/tiles/picture")->Find<Engine::Image>()->Address(), StartsWith("pictures/"));
  Tap("ViewCompletedLevelPopupPicture/close");
  Tap("next-level");
  // The payload already carries level 2, so the place has moved on before the interstitial is
  // shown.
  EXPECT_EQ(ads.interstitials.back(),
            (AdsShowPayload{"picture_win", player->Level().levelUniqId, "picture_mode", 2}));
  EXPECT_THAT(player->Events().Of("g_finish_level"),
              ElementsAre(AllOf(HasSubstr("level_num=1 "), HasSubstr("'picture_mode'"))));
  EXPECT_THAT(player->Events().Of("g_start_level").back(),
              AllOf(HasSubstr("level_num=2 "), HasSubstr("placement='win'")));
  EXPECT_NE(player->Level().levelUniqId, first);
  EXPECT_FALSE(player->Find("TutorialPictureLevelTimer"));

  // The relaunch shows that the place was saved and the introduction is not repeated, while the
  // main sequence still stands at 15.
  player->Kill();
  player->LaunchToMenu();
  Settle();
  EXPECT_FALSE(player->Find("PictureLevelStartPopup"));
  EXPECT_EQ(Place().levelId, 2);
  EXPECT_EQ(player->User().LevelNum(), 15);
  EXPECT_EQ(player->User().UserData().levelsCompletedTillSegmentUpdate, 0);
  EXPECT_GT(Coins(), 200);
}

TEST_F(PictureLevelsTest, TheExtraCategoryIsExplainedWithPictures) {
  Begin();
  player->User().UserData().secondTutorialCompleted = false;
  // Changed behind an open level, so the player has to leave through the pause and come back for
  // level 11 to be loaded.
  Place().levelId = 11;
  Tap("pause");
  Tap("mainButton");
  Tap(Widget);
  player->ReadTutorials();
  ConsoleLines console;
  while (!player->Level().IsExtraCategoryReady()) {
    ASSERT_TRUE(player->PlayMove());
    player->Wait(1);
  }
  ASSERT_TRUE(player->WaitFor("TutorialSecondScreen/tile0/picture"));
  EXPECT_EQ(console.Take(), "");
}

TEST_F(PictureLevelsTest, AHugeLevelNumberFromADamagedSaveDoesNotOverflow) {
  Begin();
  // One more step from the largest int would overflow, so the win and the move to the next level
  // are the critical part here.
  Place().levelId = std::numeric_limits<int>::max();
  Tap("pause");
  Tap("mainButton");
  Tap(Widget);
  player->ReadTutorials();
  Tap("ShowColorHint");
  EXPECT_THAT(player->Events().Of("g_item_used").back(), HasSubstr("level_num=2147483647"));
  Solve();
  Tap("next-level");
}

TEST_F(PictureLevelsTest, TheCountdownWaitsForTheFirstMoveForPauseAndForAFreeze) {
  Begin();
  // The limit is 216 seconds, shown as 03:36. Two seconds without a move take nothing away, and a
  // freeze tapped before the first move is not spent: both hints remain.
  const float limit = Timer().TimeLeft();
  player->Wait(2);
  EXPECT_EQ(Shown(), "03:36");
  player->TryTap("PictureTimerHint");
  EXPECT_EQ(Place().timerHintCount, 2);

  player->PlayMove();
  player->Wait(2);
  EXPECT_NEAR(Timer().TimeLeft(), limit - 2, 0.3);

  // The freeze lasts 4 seconds, as set in Begin, and the 4 seconds in the pause do not use it up.
  // Outside the pause, Tap lets about 0.6 seconds pass before it and 0.6 after it; with the 3
  // seconds that follow this makes 4.2, so the time runs again.
  player->Tap("PictureTimerHint");
  const float frozen = Timer().TimeLeft();
  Tap("pause");
  player->Wait(4);
  Tap("closeButton");
  EXPECT_TRUE(player->Find("freezeState"));
  EXPECT_EQ(Timer().TimeLeft(), frozen);
  player->Wait(3);
  EXPECT_LT(Timer().TimeLeft(), frozen);
  EXPECT_TRUE(player->Find("PictureTimerHint/count"));
  EXPECT_EQ(Place().timerHintCount, 1);

  Tap("pause");
  // Read during the pause, so the value stands still until the level is opened again.
  const float left = Timer().TimeLeft();
  Tap("mainButton");
  Tap(Widget);
  EXPECT_THAT(player->Events().Of("g_start_level").back(), HasSubstr("level_status='continue'"));
  EXPECT_LT(Timer().TimeLeft(), left);  // it runs without a move
  EXPECT_GT(Timer().TimeLeft(), left - 2);
}

TEST_F(PictureLevelsTest, UnlimitedTimeIsPaidExactlyWhenItIsGivenWhereverTheGameIsKilled) {
  Begin();
  RunOutOfTime();
  std::set<int> balances;
  // The first function makes the purchase and is cut off by a kill; the second looks at what was
  // saved. A negative savedTime means unlimited time and must go with 200 - 150 = 50 coins;
  // otherwise all 200 must still be there.
  player->KillAtEveryFrame(
      [&] {
        Tap("turnOffTimerButton");
        EXPECT_TRUE(player->Find("infiniteTime"));
        const std::string tiles = Velmora::ToJson(player->Level().tileData);
        player->PlayMove();
        EXPECT_NE(Velmora::ToJson(player->Level().tileData), tiles);
      },
      [&] {
        EXPECT_EQ(Coins(), Place().savedTime < 0 ? 200 - UnlimitedPrice : 200);
        balances.insert(Coins());
        player->LaunchToMenu();
        Tap(Widget);
        // A level whose time ran out begins anew.
        EXPECT_EQ(Timer().TimeLeft(), Coins() == 200 ? 216 : -1);
      });
  // Both outcomes must have occurred, or the kills would have missed the moment of payment.
  EXPECT_THAT(balances, ElementsAre(50, 200));
}

TEST_F(PictureLevelsTest, WithoutEnoughCoinsTheOfferStaysAndARestartLeadsOn) {
  // One coin short of the price. The refused purchase costs nothing, so 149 coins remain at the
  // end.
  Begin([](Config::RemoteConfigs& configs) { configs.currencyData.sourceInitial = UnlimitedPrice - 1; });
  RunOutOfTime();
  Tap("turnOffTimerButton");
  Tap("NoInternetConnectionPopup/noButton");
  Tap("PictureLevelOutOfTimePopup/restartButton");
  Settle();
  EXPECT_THAT(player->Events().Of("g_finish_level"),
              ElementsAre(AllOf(HasSubstr("'out_of_time'"), HasSubstr("'fail'"))));
  EXPECT_EQ(player->Level().levelAttempt, 1);
  EXPECT_EQ(Shown(), "03:36");
  EXPECT_THAT(player->Events().Of("g_start_level").back(),
              AllOf(HasSubstr("placement='restart'"), HasSubstr("time_left=216 ")));
  EXPECT_EQ(Coins(), UnlimitedPrice - 1);
}

TEST_F(PictureLevelsTest, WithoutTheCoinFeatureAWholeVideoTurnsTheTimerOff) {
  Begin([](Config::RemoteConfigs& configs) { configs.currencyData.enabled = false; });
  RunOutOfTime();
  EXPECT_FALSE(player->Find("currencyDesign"));
  // A video closed early earns nothing and the offer stays, so the same button can be tapped
  // again.
  ads.video = ScriptedAds::Video::ClosedEarly;
  Tap("turnOffTimerButton");
  EXPECT_FALSE(player->Find("infiniteTime"));
  ads.video = ScriptedAds::Video::Earned;
  Tap("turnOffTimerButton");
  EXPECT_TRUE(player->Find("infiniteTime"));
  EXPECT_EQ(ads.videos.back().placement, "booster_rewarded");
}

TEST_F(PictureLevelsTest, TheExtraModeButtonReplacesTheWidget) {
  Begin([](Config::RemoteConfigs& configs) { configs.genericGameModesData.activeModeName = "Picture"; });
  Tap("pause");
  Tap("mainButton");
  EXPECT_FALSE(player->Find(Widget));
  Tap("genericGameModesButtonView");
  EXPECT_TRUE(player->WaitFor("PictureLevelTimer"));
}

TEST_F(PictureLevelsTest, AMissingNextLevelLeadsBackToTheMenu) {
  Begin([](Config::RemoteConfigs& configs) { configs.pictureLevelsData.timerEnabled = false; });
  EXPECT_FALSE(player->Find("PictureLevelTimer"));
  EXPECT_FALSE(player->Find("PictureTimerHint"));
  Solve();
  ASSERT_TRUE(player->WaitFor("next-level"));
  // Switched off after the win, so the mode vanishes between the solved level and the request for
  // the next.
  LiveConfigs(*player).pictureLevelsData.pictureModeEnabled = false;
  Tap("next-level");
  EXPECT_TRUE(player->WaitFor("MainMenuScreen"));
  EXPECT_FALSE(player->Find(Widget));
}

TEST_F(PictureLevelsTest, ARestartThatFindsNoLevelLeadsBackToTheMenu) {
  Begin([](Config::RemoteConfigs& configs) { configs.pictureLevelsData.timerEnabled = false; });
  // The level on screen stays open; the missing mode is noticed when the restart asks for a level.
  LiveConfigs(*player).pictureLevelsData.pictureModeEnabled = false;
  ConsoleLines console;
  for (const char* button : {"pause", "askRestartButton", "restartButton"}) Tap(button);
  EXPECT_TRUE(player->WaitFor("MainMenuScreen"));
  EXPECT_THAT(console.Take(), HasSubstr("There is no level to play."));
}

TEST_F(PictureLevelsTest, AFreezeIsBoughtAndUsedAtOnce) {
  Begin([](Config::RemoteConfigs& configs) {
    configs.pictureLevelsData.hintCount = 0;
    configs.currencyData.priceHintFreezePictureTimer = 70;
  });
  player->PlayMove();
  Tap("PictureTimerHint");
  EXPECT_TRUE(player->Find("freezeState"));
  player->TryTap("PictureTimerHint");  // nothing is sold during a freeze
  // 130 coins remain. The bought freeze is spent at once, so the count stays at 0, and the log has
  // one entry for the coins and one for the freeze.
  EXPECT_EQ(Coins(), 200 - 70);
  EXPECT_EQ(Place().timerHintCount, 0);
  EXPECT_THAT(player->Events().Of("g_item_used"),
              ElementsAre(HasSubstr("item_name='coins' is_free=true item_diff=70"),
                          AllOf(HasSubstr("level_num=1 "), HasSubstr("'booster_timer'"))));
}

TEST(PictureCategoriesTest, EveryNameThatAHintCanShowIsTranslated) {
  MenuPlayer player({.language = "ru"});
  auto& levels = player.Get<PictureLevelsContentSyncer>();
  // Level numbers start at 1. Picture categories are skipped; for the others, getting the raw
  // category back would mean that its translation is missing.
  for (int number = 1; number <= levels.LevelsCount(); ++number) {
    const LevelInfo level = levels.GetLevelData(number);
    const Record::LevelData data(level);
    for (const TileInfo& cell : level.cells) {
      if (cell.isPictureCategory) continue;
      ASSERT_NE(GetShownCategoryName(data, cell.category), cell.category);
    }
  }
}

TEST(PictureMenuTest, TheWidgetIsLockedUpToTheActivationLevel) {
  MenuPlayer player({.configure = [](auto& configs) { configs.currencyData.enableDailyReward = false; }});
  // One level below the activation level of 15, the widget is present, but a tap on it opens
  // neither a level nor the introduction.
  player.User().UpdateLevelId(14);
  player.ReloadMenu();
  EXPECT_EQ(player.Text("PictureLevelWidgetButton/locked/openingLevel"), "Level 15");
  EXPECT_EQ(player.Text("leagueWidgetButton/locked/openingLevel"), "Level 18");
  player.TryTap(Widget);
  player.Settle();
  EXPECT_TRUE(player.Find("MainMenuScreen"));
  EXPECT_FALSE(player.Find("PictureLevelStartPopup"));
}

TEST(PictureSequenceTest, RandomLevelsFollowTheLastAndAStoredPlaceOutsideTheListIsCorrected) {
  MenuPlayer player;
  IPictureLevelService& service = *player.Get<PictureLevelServiceProxy>();
  Record::PictureLevelsData& place = player.User().UserData().pictureLevelsData;
  const int count = player.Get<PictureLevelsContentSyncer>().LevelsCount();

  // From count - 1 the first step reaches the last listed level, and the second turns to random
  // levels while LevelId stays at count.
  place.levelId = count - 1;
  service.IncrementLevel();
  EXPECT_FALSE(service.IsRandomLevel());
  service.IncrementLevel();
  EXPECT_TRUE(service.IsRandomLevel());
  EXPECT_EQ(service.LevelId(), count);
  // randomLevelId counts from 0 and level numbers from 1, hence the + 1.
  EXPECT_EQ(service.TryGetLevelData().value().uuid,
            player.Get<PictureLevelsContentSyncer>().GetLevelData(place.randomLevelId + 1).uuid);

  // Random indexes inside the list run from 0 to count - 1, so count is the first one too high.
  // The whole record is overwritten for each case, so none inherits a corrected value from the one
  // before.
  const Record::PictureLevelsData outside[] = {
      {.levelId = count + 5},
      {.levelId = count, .randomLevelId = count, .isRandomLevel = true},
      {.levelId = count, .randomLevelId = -3, .isRandomLevel = true},
      {.levelId = -2}};
  for (const Record::PictureLevelsData& stored : outside) {
    place = stored;
    EXPECT_TRUE(service.TryGetLevelData()) << stored.levelId << " " << stored.randomLevelId;
  }
}

}  // namespace
}  // namespace Tilvane
