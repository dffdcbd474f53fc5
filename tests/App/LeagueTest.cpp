/*
 * Drives the league the way a player meets it: tests tap buttons, let time pass, move the date and
 * read the texts, rewards and analytics events that follow. Member starts in the menu with the
 * introductions behind it and can arrange a finished week by filling in the opponents' stars and
 * moving the date on. The result then waits in the league's data until a screen shows it. Some
 * tests kill the game at any frame, or take away the network or an asset, and check that prizes
 * are paid once and that the menu still works.
 */
#include <gmock/gmock.h>

#include "Engine/Widgets/Scroll.h"
#include "Features/Common/Navigation/ChangeRootStateNotifier.h"
#include "Support/ChangedAssets.h"
#include "Support/ConsoleLines.h"
#include "Support/LeaguePlayer.h"
#include "Support/LiveConfigs.h"
#include "Support/RecordingVibrator.h"
#include "Support/ScriptedAds.h"

// The league through its screens, the menu and the win screen.
namespace Tilvane {
namespace {

using testing::AllOf;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;

// The coins paid with a good result in the Wooden league. Three hints come with them, so the
// events speak of 3 + 3 = 6 hints.
constexpr int StartingHints = 3, WoodenPrize = 50;

// In the menu, with the tutorial and the loading phase behind them.
struct Member : LeaguePlayer {
  explicit Member(PlayerSetup setup = {}) : LeaguePlayer(std::move(setup)) {
    Week().SetHasShownTutorial();
    Week().OnLoadingScreenShown();
    EnterMenu();
  }

  // If the menu is already open it is reloaded, since a waiting result opens upon entering the
  // menu.
  void EnterMenu() {
    auto& notifier = Get<ChangeRootStateNotifier>();
    Find("MainMenuScreen") ? notifier.RequestReloadMainMenu() : notifier.RequestMainMenu();
    Wait(2);
  }
  void TakePlace(int place) {
    CountWins(1);
    Data().isPenaltyApplyForCurrentLeague = true;
    // The player's one win is worth 10 stars. For place 7 the first six opponents get 20 stars and
    // the rest none, which puts the player right between them.
    for (int i = 0; LeagueMember & bot : Data().leagueMembers)
      bot = {"Pip", 0, 0, ++i < place ? 20 : 0, true};
  }
  // Moves the date past the end of the week. The result is not on screen until the menu is entered
  // again.
  void FinishWeek(int place) {
    TakePlace(place);
    SetDate("2026-03-15 08:00");
  }
  // The coin counter must have caught up with the real balance, and the league's button must be
  // open to taps, so no leftover screen or blocker may cover it.
  void ExpectMenuWorks() {
    EXPECT_FALSE(Find("LeagueScreen"));
    EXPECT_EQ(Text("currencyText"), std::to_string(Coins()));
    EXPECT_THAT(Buttons(), Contains(Find("leagueWidgetButton")));
  }
};

TEST(LeagueTest, TheFirstVisitExplainsTheLeagueAndLooksForOpponents) {
  LeaguePlayer player;
  player.Launch();
  EXPECT_TRUE(player.Find("leagueWidgetButton/notification"));
  // Drops the events of the launch, so the lists below begin with the first visit.
  player.Events().all.clear();
  Engine::TaskScope secondVisit;
  player.Tap("leagueWidgetButton");
  // A second request while the screen is still loading must end at once and open nothing. The
  // events at the end show no visit from "win".
  secondVisit.Start(player.League().ShowLeagueScreen("win"));
  player.Wait(0.5);
  EXPECT_TRUE(secondVisit.IsIdle());
  EXPECT_TRUE(player.Find("loading"));
  EXPECT_FALSE(player.Find("board"));
  EXPECT_FALSE(player.Find("currencyText"));

  // Each number is the wait after a tap, and the event of the next tap counts it in whole seconds:
  // 7.2 becomes 7 and 4.2 becomes 4.
  for (const double seconds : {7.2, 4.2, 0.5}) player.TapAndWait("LeagueTutorialPopup/next", seconds);
  EXPECT_THAT(
      player.Events().Of("g_tutorial_step"),
      ElementsAre(AllOf(HasSubstr("placement='main'"), HasSubstr("step_order=1"), HasSubstr("'league'")),
                  HasSubstr("sec_count=7"), AllOf(HasSubstr("step_order=3"), HasSubstr("sec_count=4"))));
  EXPECT_EQ(player.Text("leagueName"), "Wooden league");
  EXPECT_EQ(player.Text("timer"), "4 d 11 h");
  player.TapAndWait("back");
  EXPECT_FALSE(player.Find("leagueWidgetButton/notification"));

  player.TapAndWait("leagueWidgetButton");
  EXPECT_TRUE(player.Find("board"));
  player.TapAndWait("info");
  for (int page = 0; page < 3; ++page) player.TapAndWait("LeagueTutorialPopup/next");
  player.TapAndWait("back");
  EXPECT_THAT(
      player.Events().Of("g_screen_show"),
      ElementsAre("screen_name='league' placement='main'", "screen_name='main' placement='league'",
                  "screen_name='league' placement='main'", "screen_name='league' placement='league'"));
}

TEST(LeagueTest, ThePlayersRowIsAlwaysInSight) {
  Member player({.height = 885});
  for (const int place : {1, 4, 25, 50}) {
    player.TakePlace(place);
    player.TapAndWait("leagueWidgetButton");
    const Engine::Rect window = player.Find("board/scroll")->CanvasRect();
    // Goes from the top to the bottom and back to the top, so a pinned row has to let go again
    // too.
    for (const float position : {0.0f, 0.03f, 0.5f, 1.0f, 0.0f}) {
      SCOPED_TRACE(testing::Message() << place << " at " << position);
      player.Find("board/scroll")->Find<Engine::Scroll>()->SetPosition(position);
      player.Wait(0.02);
      // The player's row is pinned to the upper or the lower edge while its own place is scrolled
      // out of sight, and otherwise stands among the rows. Two pins at once would show the player
      // twice.
      const auto *upper = player.Find("upper/player"), *lower = player.Find("lower/player");
      const auto* row = upper ? upper : lower ? lower : player.Find("rows/player");
      ASSERT_TRUE(row);
      EXPECT_FALSE(upper && lower);
      EXPECT_GE(row->CanvasRect().min.y, window.min.y);
      EXPECT_LE(row->CanvasRect().max.y, window.max.y);
      EXPECT_EQ(row->Get<Engine::Label>("position").Text(), std::to_string(place));
      EXPECT_EQ(row->Get("medal").IsActive(), place == 1);
    }
    player.TapAndWait("back");
  }
}

TEST(LeagueTest, APromotionOpensByItselfAndPaysOnceWhateverTheKill) {
  Member player;
  player.FinishWeek(7);
  player.Wait(0.1);
  // The first function is the play that gets interrupted, the second is what must hold afterwards.
  // Since the prize may already be booked when the game dies, the checks ask for exactly one
  // payment, neither none nor two.
  player.KillAtEveryFrame(
      [&] {
        player.EnterMenu();
        EXPECT_EQ(player.Text("lowerInfoText"), "You move up to the Bronze league");
        EXPECT_EQ(player.Text("currency/count"), "x 50");
        EXPECT_EQ(player.Text("LeagueResultScreen/player/position"), "7");
        EXPECT_THAT(
            player.Events().Of("g_league_update"),
            ElementsAre("locale_name='EN' level_num=1 random_level=false league_name='wooden' "
                        "league_name_new='bronze' league_stars=10 league_position=7 level_counter=1"));
        EXPECT_THAT(player.Events().Of("g_item_collected"),
                    testing::IsSupersetOf(
                        {HasSubstr("item_amount=6 item_diff=3"), HasSubstr("item_amount=200 item_diff=50")}));
        player.TapAndWait("continue", 0.8);
        EXPECT_TRUE(player.Find("currencyText")) << "The coins fly into it.";
        player.Wait(3);
        EXPECT_EQ(player.Text("leagueName"), "Bronze league");
        player.TapAndWait("back", 1);
        player.ExpectMenuWorks();
      },
      [&] {
        EXPECT_EQ(player.Coins(), StartingCoins + WoodenPrize);
        EXPECT_EQ(player.Hints(), StartingHints + 3);
        EXPECT_EQ(player.Week().CurrentLeagueId(), LeagueId::Bronze);
        // With the player that makes a table of 50, filled anew for the next league.
        EXPECT_EQ(player.Week().LeagueMembers().size(), 49);
      });
}

TEST(LeagueTest, EachResultHasItsWordsAndOnlyAPromotionAPrize) {
  // The ends of the ladder are special: there is no league above Mythic, so a promotion there is
  // called a victory, and none below Wooden, so a demotion there reads as staying.
  const struct {
    LeagueId league;
    LeagueResultState state;
    const char* title;
    int hints, coins;
  } cases[] = {
      {LeagueId::Mythic, LeagueResultState::Promoted, "Victory!", 5, 500},
      {LeagueId::Silver, LeagueResultState::Stayed, "You stay in the Silver league", 0, 0},
      {LeagueId::Silver, LeagueResultState::Demoted, "You move down to the Bronze league", 0, 0},
      {LeagueId::Wooden, LeagueResultState::Demoted, "You stay in the Wooden league", 0, 0},
  };
  Member player;
  for (const auto& [league, state, title, hints, coins] : cases) {
    SCOPED_TRACE(title);
    // One player goes through all the cases and keeps the earlier prizes, so the differences are
    // compared.
    const int oldHints = player.Hints(), oldCoins = player.Coins();
    // Puts the result straight into the data, and the flag after it marks it as still to be shown.
    player.Data().leagueResult = {{{}}, 1, state, league};
    player.Data().requiredLeagueResultScreen = true;
    EXPECT_EQ(player.League().IsResultPositiveToShowOnMainScreen(), hints > 0);
    player.TapAndWait("leagueWidgetButton");
    EXPECT_EQ(player.Text("upperInfoText"), title);
    EXPECT_EQ(player.Find("LeagueResultScreen/rewards") != nullptr, hints > 0);
    // The prize is already booked when the result appears, before "continue" is tapped.
    EXPECT_EQ(std::pair(player.Hints() - oldHints, player.Coins() - oldCoins), std::pair(hints, coins));
    player.TapAndWait("continue", 3);
    player.TapAndWait("back");
  }
}

TEST(LeagueTest, APromotionBehindAnUnseenResultIsShownAndPaidAfterIt) {
  Member player;
  player.FinishWeek(20);
  player.Look();
  // The second week is won and ends before the menu has shown the first result, so two results are
  // waiting.
  player.TakePlace(3);
  player.SetDate("2026-03-22 08:00");
  player.EnterMenu();
  EXPECT_EQ(player.Text("upperInfoText"), "You stay in the Wooden league");
  // One event and no prize so far: the second result is dealt with after the first one has been
  // seen.
  EXPECT_THAT(player.Events().Of("g_league_update"), ElementsAre(HasSubstr("league_name_new='wooden'")));
  EXPECT_EQ(player.Coins(), StartingCoins);
  player.KillAtEveryFrame(
      [&] {
        player.TapAndWait("continue", 1);
        EXPECT_EQ(player.Text("lowerInfoText"), "You move up to the Bronze league");
        player.TapAndWait("continue", 3);
        player.TapAndWait("back", 1);
        player.ExpectMenuWorks();
      },
      [&] {
        EXPECT_EQ(player.Coins(), StartingCoins + WoodenPrize);
        EXPECT_EQ(player.Hints(), StartingHints + 3);
      });
}

TEST(LeagueTest, AResultNeverNamesALeagueWithoutABalance) {
  // Leaves just the Wooden league with a balance. The winner then has nowhere to go and stays, but
  // the prize is still paid.
  Member player({.configure = [](auto& config) { config.leagueData.leaguesBalance.resize(1); }});
  player.FinishWeek(1);
  player.EnterMenu();
  EXPECT_EQ(player.Text("lowerInfoText"), "You stay in the Wooden league");
  EXPECT_EQ(player.Coins(), StartingCoins + WoodenPrize);
}

TEST(LeagueTest, TheSingleStarLandsWithAHaptic) {
  RecordingVibrator phone;
  LeaguePlayer player(
      {.configure = [](auto& config) { config.currencyData.enabled = false; },
       .install = [&](auto& builder) { builder.template Replace<Velmora::Vibrator>(phone); }});
  player.Get<IHapticsService>().SetHapticClickType(std::to_underlying(HapticsType::LightImpact));
  player.WinLevel();
  player.WaitFor("LeagueStarView");
  player.Wait(0.3);
  // Forgets the haptics of the win itself, so the one recorded below belongs to the star.
  phone.played.clear();
  // One star adds 10 to the counter, and it does so on landing.
  player.WaitUntil([&] { return player.Text("leagueCounterText") == "10"; });
  EXPECT_THAT(phone.played, ElementsAre(HapticsType::LightImpact));
}

TEST(LeagueTest, WithoutANetworkItSaysSoEvenWhenItOpensByItself) {
  Member player;
  int closings = 0;
  // The count shows that the closing is announced once, even though the league never got to open.
  const auto closed = player.League().LeagueScreenClosed.Subscribe([&] { ++closings; });
  player.FinishWeek(1);
  player.SetOnline(false);
  player.EnterMenu();
  // Has to hold before going on, as the next line taps whatever button comes first.
  ASSERT_TRUE(player.Find("NoInternetConnectionPopup"));
  player.Tap(*player.Buttons().front());
  player.Wait(0.5);
  EXPECT_EQ(closings, 1);
  // The result was not shown, so it must still be waiting for the next visit.
  EXPECT_TRUE(player.League().IsResultPositiveToShowOnMainScreen());
  player.ExpectMenuWorks();
}

TEST(LeagueTest, TheMenuGoesOnWhenAnythingFailsToLoad) {
  for (const std::string address : {"LeagueScreen", "LeagueResultScreen", "LeagueTutorialPopup",
                                    "LeaderBoardMember", "Bronze_Nicknames", "NoInternetConnectionPopup"}) {
    SCOPED_TRACE(address);
    ChangedAssets assets;
    assets.Remove(address);
    ConsoleLines console;
    Member player({.assets = assets.Path()});
    int closings = 0;
    const auto closed = player.League().LeagueScreenClosed.Subscribe([&] { ++closings; });
    // Brings the tutorial back, so that the popup is needed and its absence is felt.
    player.Data().hasShownTutorial = false;
    player.FinishWeek(1);
    // The popup about the missing network is needed just when offline, so this one case takes the
    // network away.
    player.SetOnline(address != "NoInternetConnectionPopup");
    player.EnterMenu();
    // Which of these buttons appear depends on what is missing, so each is tapped if it is there.
    // "continue" gets more time than the others.
    for (const char* button : {"continue", "next", "next", "next", "back"}) {
      if (player.TryTap(button)) player.Wait(button == std::string("continue") ? 3 : 0.5);
    }
    player.Wait(1);
    // A failed load must leave a message, even though the player can go on.
    EXPECT_THAT(console.Take(), testing::Not(testing::IsEmpty()));
    EXPECT_EQ(closings, 1);
    player.ExpectMenuWorks();
  }
}

TEST(LeagueTest, AWinSendsAStarIntoTheCounterAndTheVideoAnother) {
  for (const bool hasCoins : {true, false}) {
    SCOPED_TRACE(hasCoins);
    ScriptedAds ads;
    LeaguePlayer player({.configure = [&](auto& config) { config.currencyData.enabled = hasCoins; },
                         .install = ads.Installer()});
    // Eleven wins at 10 each make 110. The new win raises the counter to 120 when its star has
    // landed, so after one second it still shows the old number.
    player.CountWins(11);
    player.WinLevel();
    player.Wait(1);
    EXPECT_EQ(player.Text("leagueCounterText"), "110");
    player.Wait(3);
    EXPECT_EQ(player.Text("leagueCounterText"), "120");
    EXPECT_THAT(player.Events().Of("g_finish_level"),
                ElementsAre(HasSubstr("league_name='wooden' league_stars=120")));

    // The video adds one more star, from 120 to 130, and can be used once: its button is gone
    // afterwards.
    player.TapAndWait("double", 4);
    EXPECT_EQ(player.Text("leagueCounterText"), "130");
    EXPECT_EQ(player.Week().RewardedLevelsCount(), 1);
    EXPECT_FALSE(player.Find("double"));
    EXPECT_FALSE(player.Find("LeagueStarView"));

    // The warning stays until the league has been visited, here from the win screen and through
    // its tutorial.
    EXPECT_TRUE(player.Find("warningIcon"));
    player.TapAndWait("leagueButton");
    for (int page = 0; page < 3; ++page) player.TapAndWait("LeagueTutorialPopup/next");
    player.TapAndWait("back");
    EXPECT_FALSE(player.Find("warningIcon"));
    EXPECT_THAT(player.Events().Of("g_screen_show"), Contains("screen_name='win' placement='league'"));
  }
}

TEST(LeagueTest, AKillNeverPartsAWinFromItsStar) {
  LeaguePlayer player;
  // A new player starts at level 1, so the wins counted are one less than the level number. A kill
  // between two separate saves would break this equation.
  player.KillAtEveryFrame([&] { player.WinLevel(); },
                          [&] { EXPECT_EQ(player.Week().LevelsCount(), player.User().LevelNum() - 1); });
}

TEST(LeagueTest, TheLevelThatOpensTheLeagueDoesNotCountYet) {
  // Winning level 1 opens the league, but that win earns no star, and the win screen offers
  // neither the league nor the video. Wins count from the next level on.
  LeaguePlayer player({.configure = [](auto& config) { config.leagueData.activateAfterLevel = 1; }});
  player.WinLevel();
  player.Wait(2);
  EXPECT_TRUE(player.League().IsActive());
  EXPECT_EQ(player.League().StarsAmount(), 0);
  EXPECT_FALSE(player.Find("leagueButton"));
  EXPECT_FALSE(player.Find("double"));
  player.TapAndWait("next-level", 1);
  EXPECT_TRUE(player.League().IsActiveForWin());
}

}  // namespace
}  // namespace Tilvane
