/*
 * Plays the race on the menu, the race screen and the win screen, and checks texts, prizes, sounds
 * and events. Most tests call ComeBack, which starts a race, lets time pass, wins levels and
 * reloads the menu; the length of time and the number of wins decide the player's place. The rest
 * is done by touch through TapWhenShown and CloseRaceScreen, and ExpectUsableMenu often closes a
 * test by checking that nothing blocks the menu. Further tests kill the game, take away the
 * network or assets, and let the race meet the league and the chest quest.
 */
#include <gmock/gmock.h>

#include "Engine/Widgets/Button.h"
#include "Engine/Widgets/Label.h"
#include "Features/Economy/Currency/CurrencyOverlay.h"
#include "Support/ChangedAssets.h"
#include "Support/ConsoleLines.h"
#include "Support/LevelPlayer.h"
#include "Support/RacePlayer.h"
#include "Support/RecordingSpeaker.h"
#include "Support/RecordingVibrator.h"
#include "Support/Shots.h"

// The race through the real screens.
namespace Tilvane {
namespace {

using namespace std::chrono_literals;
using testing::AllOf;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;

// The result of the wait isn't checked here; if the object never appears, the tap reports it. The
// 0.4 seconds let it finish entering.
void TapWhenShown(Player& player, std::string_view name) {
  player.WaitFor(name);
  player.Wait(0.4);
  player.Tap(name);
}

void CloseRaceScreen(Player& player) {
  TapWhenShown(player, "RaceScreen/back");
  player.WaitUntil([&] { return !player.Find("RaceScreen"); });
  player.Wait(0.5);
}

// Call this last, since its final tap on the play button leaves the menu.
void ExpectUsableMenu(RacePlayer& player) {
  EXPECT_TRUE(player.Find("CurrencyOverlay"));
  EXPECT_TRUE(player.Get<CurrencyService>().OverlayService().IsInteractable());
  EXPECT_EQ(player.Text("currencyText"), std::to_string(player.Coins()));
  EXPECT_TRUE(player.TryTap("play"));
}

// The race has run for that long when the player wins the levels and comes to the menu.
void ComeBack(RacePlayer& player, std::chrono::minutes time, int levels) {
  player.StartRace();
  // Otherwise the tutorial would come up over the race screen in tests about something else.
  player.Race().SetRaceTutorialShown();
  // Time passes before the wins, so the opponents have had all of it when the player's levels are
  // counted.
  player.SkipTime(time);
  player.WinLevels(levels);
  player.ReloadMenu();
}

TEST(RaceTest, TheMenuOffersARaceAndExplainsItOnce) {
  RacePlayer player;
  player.WinLevels(1);
  player.ReloadMenu();
  player.Events().all.clear();
  TapWhenShown(player, "RaceStartPopup/closeButton");
  player.WaitFor("continuePage1");
  EXPECT_FALSE(player.Find("CurrencyOverlay"));
  // Page one stays open for more than three seconds and page two for under one, which gives
  // sec_count=3 and sec_count=0 below.
  player.Wait(3.2);
  player.Tap("continuePage1");
  TapWhenShown(player, "continuePage2");
  player.Wait(0.5);
  EXPECT_EQ(player.Text("RaceScreen/descriptionText"), "Be the first to win 10 levels!");
  CloseRaceScreen(player);
  EXPECT_THAT(player.Events().Names(),
              ElementsAre("g_popup_action", "g_liveops_start", "g_screen_show", "g_popup_show",
                          "g_popup_show", "g_tutorial_step", "g_tutorial_step", "g_screen_action"));
  EXPECT_THAT(player.Events().Of("g_tutorial_step"),
              ElementsAre(HasSubstr("sec_count=3"), HasSubstr("sec_count=0")));
  EXPECT_EQ(player.Text("RaceWidgetButton/positionLabel"), "1st");
  // The race lasts ten hours, and less than a minute of it has gone.
  EXPECT_EQ(player.Text("RaceWidgetButton/countdown"), "9 h 59 min");

  player.Events().all.clear();
  player.Tap("RaceWidgetButton");
  player.Wait(2);
  // The second visit doesn't explain the race by itself; the info button brings the pages back.
  EXPECT_FALSE(player.Find("RaceTutorialPopup"));
  player.Tap("info");
  TapWhenShown(player, "continuePage1");
  TapWhenShown(player, "continuePage2");
  CloseRaceScreen(player);
  EXPECT_THAT(player.Events().Of("g_popup_show"),
              ElementsAre(HasSubstr("popup_name='race' placement='main' popup_type='click'"),
                          HasSubstr("popup_name='race_info' placement='race' popup_type='click'")));
  ExpectUsableMenu(player);
}

TEST(RaceTest, ASecondTapOpensNoSecondScreenAndAChestShowsItsPrizesAlone) {
  RacePlayer player;
  ComeBack(player, 61min, 3);
  EXPECT_FALSE(player.Find("RaceScreen"));
  EXPECT_EQ(player.Text("RaceWidgetButton/positionLabel"), "2nd");
  player.Events().all.clear();
  // Sends the click signal directly, so that the repeated taps arrive even if the pointer would
  // hold them back. One g_screen_show must come of the three.
  auto& button = *player.Find("RaceWidgetButton")->Find<Engine::Button>();
  for (int tap = 0; tap < 3; ++tap) {
    button.Clicked();
    player.Wait(0.02);
  }
  for (const char* chest : {"chest-first", "chest-second"}) TapWhenShown(player, chest);
  player.Wait(1);
  EXPECT_EQ(player.Events().Of("g_screen_show").size(), 1);
  // Opening the second chest closes the prizes of the first.
  EXPECT_FALSE(player.Find("chest-first/rewards"));
  ASSERT_TRUE(player.Find("chest-second/rewards"));
  // The prizes must not run out of the screen on the left.
  EXPECT_GE(player.Find("chest-second/rewards")->CanvasRect().min.x, 0);
}

TEST(RaceTest, AWinnerGetsTheChestOfTheirPlace) {
  RacePlayer player;
  const int coins = player.Coins();
  // After 125 minutes an opponent has already finished, so ten wins bring just second place.
  ComeBack(player, 125min, 10);
  EXPECT_FALSE(player.Find("RaceScreen/back"));
  player.WaitFor("RaceWinScreen/chest-second/rewards");
  EXPECT_EQ(player.Text("RaceScreen/descriptionText"), "Second place. Well flown!");
  // The player's chest is now shown on the win screen and must not appear twice.
  EXPECT_FALSE(player.Find("RaceScreen/chest-second"));
  EXPECT_EQ(player.Text("currencyText"), std::to_string(coins)) << "the coins have not flown yet";
  CloseRaceScreen(player);
  // The prize of second place is 100 coins.
  EXPECT_EQ(player.Coins(), coins + 100);
  EXPECT_FALSE(player.Find("RaceWidgetButton"));
  ExpectUsableMenu(player);
}

TEST(RaceTest, EachMomentHasItsSoundAndHaptic) {
  using enum HapticsType;
  // The speaker and the phone are used by reference and must outlive the player, so they come
  // first.
  RecordingSpeaker speaker;
  RecordingVibrator phone;
  RacePlayer player(WithRaces({.install = [&](Engine::ContainerBuilder& builder) {
    builder.Replace<Engine::ISpeaker>(speaker);
    builder.Replace<Velmora::Vibrator>(phone);
  }}));
  player.Get<IHapticsService>().SetHapticClickType(std::to_underlying(LightImpact));
  const auto expect = [&](const auto& sounds, const auto& haptics) {
    // Empties the record while checking it, so each call covers just what has happened since the
    // one before.
    EXPECT_THAT(std::exchange(speaker.played, {}), sounds);
    EXPECT_THAT(std::exchange(phone.played, {}), haptics);
  };
  const auto popup = HasSubstr("PopupOpened"), fanfare = HasSubstr("WinScreenOpened");

  // One minute past the ten hours and without a win, so the race is lost.
  ComeBack(player, 601min, 0);
  player.WaitFor("RaceScreen/back");
  expect(ElementsAre(HasSubstr("LoseScreenOpened")), ElementsAre());

  // Forgets the finished race, so that the same schedule can offer a new one, this time with its
  // tutorial.
  player.Data().previousRaceScheduleId.clear();
  player.Data().raceTutorialShown = false;
  player.WinLevels(1);
  player.ReloadMenu();
  expect(ElementsAre(popup), ElementsAre(LightImpact));
  player.Tap("RaceStartPopup/closeButton");
  // Accepts anything, merely to clear the record before the next check.
  expect(testing::_, testing::_);  // the button's own
  player.WaitFor("continuePage1");
  expect(ElementsAre(popup, popup), ElementsAre(LightImpact));

  player.Race().SetRaceTutorialShown();
  player.WinLevels(10);
  player.ReloadMenu();
  player.WaitFor("RaceWinScreen/chest-first/rewards");
  expect(ElementsAre(fanfare, HasSubstr("ValidationPicture"), fanfare), ElementsAre(LightImpact, Success));
}

TEST(RaceTest, AKillDuringTheFinishPaysThePrizeOnce) {
  RacePlayer player;
  const int coins = player.Coins(), hints = player.Hints();
  ComeBack(player, 1min, 9);
  player.WinLevels(1);
  // Gives frames a chance to save the tenth win, which every kill below relies on.
  player.Wait(0.1);
  // The game is killed at each frame from the tap to the win screen. Whether the prize had been
  // paid before the kill or not, the balance must end at exactly one prize: 150 coins and 3 hints.
  player.KillAtEveryFrame(
      [&] {
        player.Tap("RaceWidgetButton");
        player.WaitFor("RaceWinScreen");
      },
      [&] {
        player.Wait(3);
        EXPECT_EQ(player.Coins(), coins + 150);
        EXPECT_EQ(player.Hints(), hints + 3);
      });
}

TEST(RaceTest, TheWidgetNoticesTheEndAndTheResultWaitsForANetwork) {
  RacePlayer player(WithRaces({.configure = [](auto& config) { config.leagueData.activateAfterLevel = 0; }}));
  ComeBack(player, 599min, 0);
  EXPECT_EQ(player.Text("RaceWidgetButton/positionLabel"), "5th");
  // Brings the race from 599 to 600 minutes, its full ten hours, while the menu stays open. The
  // widget has to notice without a reload.
  player.SkipTime(1min);
  player.Wait(0.5);
  EXPECT_EQ(player.Text("RaceWidgetButton/positionLabel"), "(hidden)");

  // Gives the league a result to show as well, so that two features need the network on the same
  // visit.
  Record::LeagueData& league = player.User().UserData().leagueData;
  league.leagueResult = {{{}}, 1, Record::LeagueResultState::Promoted};
  league.requiredLeagueResultScreen = true;
  player.SetOnline(false);
  player.ReloadMenu();
  TapWhenShown(player, "NoInternetConnectionPopup/noButton");
  player.Wait(2);
  EXPECT_FALSE(player.Find("NoInternetConnectionPopup")) << "the league needn't say it again";
  // Without a network the result isn't given away: the race stays finished and is offered again on
  // the next visit.
  EXPECT_EQ(player.Race().CurrentRaceState(), RaceState::Finished);
  player.ReloadMenu();
  player.WaitFor("NoInternetConnectionPopup/noButton");
  // The network returns while the popup is open, so the same visit can go on to the league's
  // result.
  player.SetOnline(true);
  TapWhenShown(player, "NoInternetConnectionPopup/noButton");
  EXPECT_TRUE(player.WaitFor("LeagueResultScreen")) << "the network is back";

  const int coins = player.Coins();
  player.ReloadMenu();
  player.WaitFor("RaceScreen/back");
  // Fifth place wins nothing, so the coins stay as they are and the widget goes once the result
  // has been seen.
  EXPECT_THAT(player.Text("RaceScreen/descriptionText"), HasSubstr("No chest"));
  CloseRaceScreen(player);
  EXPECT_EQ(player.Coins(), coins);
  EXPECT_FALSE(player.Find("RaceWidgetButton"));
}

TEST(RaceTest, LeavingTheMenuClosesTheScreenQuietly) {
  RacePlayer player;
  ComeBack(player, 1min, 0);
  player.Tap("RaceWidgetButton");
  player.Wait(0.6);
  // Begins to listen just before the reload, so the expected silence concerns the closing of the
  // screen.
  ConsoleLines console;
  player.ReloadMenu();
  EXPECT_FALSE(player.Find("RaceScreen"));
  EXPECT_EQ(console.Take(), "");
  ExpectUsableMenu(player);
}

TEST(RaceTest, TheMenuGoesOnWhateverFailsToLoad) {
  for (const char* missing : {"RaceStartPopup", "RaceNicknames", "RaceScreen", "RaceTutorialPopup",
                              "RaceWinScreen", "RaceWidgetButton", "NoInternetConnectionPopup"}) {
    SCOPED_TRACE(missing);
    ChangedAssets assets;
    assets.Remove(missing);
    RacePlayer player(WithRaces({.assets = assets.Path()}));
    // The popup about the missing network is asked for when offline, so just that case runs
    // without one.
    player.SetOnline(!std::string_view(missing).starts_with("NoInternet"));
    ConsoleLines console;
    // The start of a race, then its end.
    for (const auto& [levels, seconds] : {std::pair{1, 4}, {10, 9}}) {
      player.WinLevels(levels);
      player.ReloadMenu();
      for (int step = 0; step < 2 * seconds; ++step) {
        for (const char* button : {"closeButton", "continuePage1", "continuePage2", "back"})
          player.TryTap(button);
        player.Wait(0.5);
      }
    }
    // The asset must be named in the console, which also shows that the game really tried to load
    // it.
    EXPECT_THAT(console.Take(), HasSubstr(missing));
    ExpectUsableMenu(player);
  }
}

TEST(RaceTest, RaceAndChestQuestTakeTurnsWhenBothWindowsAreOpen) {
  PlayerSetup setup = WithRaces({.configure = [](Config::RemoteConfigs& config) {
    config.streakData.enabled = false;
    config.chestQuestData.activateAfterLevel = 0;
    config.currencyData.enableDailyReward = false;
    // Two races follow each other directly. Race "a" runs out on the 9th at about 22:00, which
    // leaves the 10th for "b".
    config.raceDataRemake.raceScheduleDates = {{"a", "06.03.2026", "09.03.2026"},
                                               {"b", "10.03.2026", "10.03.2026"}};
  }});
  setup.hasStreakAndChestQuest = true;
  RacePlayer player(std::move(setup));
  player.SetDate("2026-03-09 12:00");
  ComeBack(player, 1min, 0);
  EXPECT_FALSE(player.Find("ChestQuestStartPopup")) << "a race is running";
  player.SkipTime(10h);
  player.ReloadMenu();
  CloseRaceScreen(player);
  EXPECT_FALSE(player.Find("ChestQuestStartPopup")) << "a race has ended on this visit";

  // Just the next visit after the race's end offers the quest.
  player.ReloadMenu();
  for (const char* button : {"ChestQuestStartPopup/mainButton", "ChestQuestPopup/closeButton"})
    TapWhenShown(player, button);
  player.SetDate("2026-03-10 12:00");
  player.WinLevels(1);
  player.ReloadMenu();
  // Race "b" may start by now, but it isn't offered until the quest is over.
  EXPECT_EQ(player.Race().CurrentRaceState(), RaceState::Enabled);
  EXPECT_FALSE(player.Find("RaceStartPopup")) << "a quest is active";
}

// The loop also ends when no move is left; the wait then gives the screen time to appear.
void WinLevel(LevelPlayer& player) {
  while (!player.Find("WinScreen") && player.PlayMove()) player.Wait(2.5);
  player.WaitFor("WinScreen");
}

TEST(RaceTest, WonLevelsStartAndWinARaceOnTheWinScreen) {
  LevelPlayer player(3, WithRaces({.configure = [](Config::RemoteConfigs& config) {
                       // Three wins are needed for this goal of 2: the first merely opens the
                       // race, the second makes the score 1, the third finishes it.
                       config.raceDataRemake.raceRulesRemake.raceGoal = 2;
                       config.specialOfferData.enabled = false;
                     }}));
  const auto playNext = [&] {
    player.Tap("next-level");
    player.Wait(3);
    player.ReadTutorials();
    WinLevel(player);
  };
  WinLevel(player);
  for (const char* button : {"RaceStartPopup/closeButton", "continuePage1", "continuePage2"})
    TapWhenShown(player, button);
  CloseRaceScreen(player);
  EXPECT_THAT(player.Events().Of("g_popup_show"),
              Contains(AllOf(HasSubstr("popup_name='race_start' placement='win' popup_type='auto'"),
                             HasSubstr("level_num=3"))));

  playNext();
  player.Wait(4);
  // During the race the win screen doesn't open the race by itself, even after 4 seconds; the
  // player has to tap its button.
  EXPECT_FALSE(player.Find("RaceScreen"));
  LeaveShot(player, "race-win-screen");
  player.Tap("WinScreen/RaceWinButton");
  player.Wait(0.5);
  EXPECT_EQ(player.Text("RaceScreen/score"), "1");
  CloseRaceScreen(player);

  playNext();
  // The winning level does open the result by itself, without a tap.
  player.WaitFor("RaceWinScreen/chest-first");
  CloseRaceScreen(player);
  EXPECT_THAT(player.Events().Of("g_race_finish"), ElementsAre(HasSubstr("final_place=1")));
  EXPECT_TRUE(player.Find("CurrencyOverlay"));
}

}  // namespace
}  // namespace Tilvane
