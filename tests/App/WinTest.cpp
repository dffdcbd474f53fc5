/*
 * Plays levels to the end and follows what comes after: the counted win, the win screen with its
 * coins, ads and popups, and the way to the next level or the menu. Winner finds and plays the
 * moves, stopping one short when a test needs to watch the winning move itself. Balance and label
 * are checked apart, because the prize is booked before the coins have flown. LongAds keeps an ad
 * open until the test resumes it, which makes the time during an ad observable.
 */
#include <gmock/gmock.h>

#include "Engine/Widgets/Label.h"
#include "Engine/Widgets/Particles.h"
#include "Features/Common/Content/ContentService.h"
#include "Features/Common/Navigation/ChangeRootStateNotifier.h"
#include "Features/Economy/Currency/CurrencyService.h"
#include "Features/Modes/Win/WinScreenView.h"
#include "Features/Shell/Developer/LocalBackend.h"
#include "Support/ChangedAssets.h"
#include "Support/ConsoleLines.h"
#include "Support/LevelPlayer.h"
#include "Support/LiveConfigs.h"
#include "Support/ScriptedAds.h"

// From the winning move to the next level, through the real screens.
namespace Tilvane {
namespace {

using testing::AllOf;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

constexpr int FirstWinCoins = 25;
constexpr int PastTheLastLevel = 100000;

class Winner : public LevelPlayer {
 public:
  using LevelPlayer::LevelPlayer;

  // Pauses after each move so that its animations can finish. The loop also ends when PlayMove
  // returns false, so a board without a playable move doesn't hang the test.
  void PlayUntilOneMoveIsLeft() {
    while (!NextMoveWins() && PlayMove()) Wait(2.5);
  }
  // Returns only after the transition, so a test can tap the screen's buttons at once.
  void WinAndWaitForScreen() {
    PlayUntilOneMoveIsLeft();
    PlayMove();
    WaitFor("WinScreen");
    WaitForTransition();
  }

  int Coins() { return Get<CurrencyService>().Core().Balance(); }
  double Now() { return Get<Engine::Loop>().GameTime().Now(); }

 private:
  bool NextMoveWins() {
    // The move is tried on a copy, which leaves the running game as it is. If no move is found,
    // the answer is whether the board is complete already.
    BoardModel board = Board();
    if (const auto move = FindMove(board)) move->Play(board);
    return board.IsLevelComplete();
  }
};

// Ads that run until the test ends them.
class LongAds : public ScriptedAds {
 public:
  Engine::Task<bool> ShowRewardedVideoAsync(AdsShowPayload payload) override {
    videos.push_back(payload);
    co_await ended.Wait();
    // Read after the wait, so the outcome is the one set when the ad ends, not when it starts.
    co_return video == Video::Earned;
  }
  Engine::Task<bool> ShowInterstitialAsync(AdsShowPayload payload) override {
    interstitials.push_back(payload);
    co_await ended.Wait();
    // Ends in an exception, never in a result, so callers are tested against a failing ad.
    throw std::runtime_error("The ad has failed.");
  }

  Engine::WaitList ended;
};

std::vector<std::string> Placements(const std::vector<AdsShowPayload>& shown) {
  std::vector<std::string> placements;
  for (const AdsShowPayload& ad : shown) placements.push_back(ad.placement);
  return placements;
}

TEST(WinTest, AWinIsShownAndLeadsToTheNextLevel) {
  Winner player(1, {.configure = [](auto& configs) { configs.contentData.levelsToUpdateData = 2; }});
  ConsoleLines console;
  auto& updates = player.Get<ContentUpdateAttemptArbiter>();
  EXPECT_TRUE(updates.ShouldAttemptUpdate());
  player.WinAndWaitForScreen();
  updates.ConsumeAttempt();
  EXPECT_TRUE(updates.ShouldAttemptUpdate()) << "the win has counted towards the next update";
  // The balance already holds the prize while the label below still shows the old amount.
  EXPECT_EQ(player.Coins(), StartingCoins + FirstWinCoins);
  EXPECT_EQ(player.Text("currencyText"), "200");  // until the coins have flown
  player.Wait(4);
  EXPECT_EQ(player.Text("currencyText"), "225");
  EXPECT_EQ(player.Text("coinsText"), "+ 25");
  EXPECT_EQ(player.Text("level-completed"), "Level 1 complete!");
  EXPECT_THAT(player.Text("fake-stats"), testing::MatchesRegex("Faster than 9.% of players"));
  EXPECT_EQ(player.Text("next-level/play-label"), "Next level 2");
  EXPECT_THAT(player.Events().Of("g_finish_level"),
              ElementsAre(AllOf(HasSubstr("result='win'"), HasSubstr("placement='WinScreen'"))));
  EXPECT_THAT(player.Events().Of("g_item_collected"), testing::Contains(HasSubstr("placement='winscreen'")));
  EXPECT_THAT(player.Events().Of("g_screen_show"), testing::Contains(HasSubstr("win_fake_statistic")));

  player.Tap("view-board");
  player.Wait(0.5);
  EXPECT_FALSE(player.Find("currencyText"));
  // The tile's word has to come from the level just won, which shows that the popup displays that
  // board and not the next one.
  const std::string shownWord = player.Text("rows/tiles/word");
  EXPECT_THAT(player.Level().tileData, testing::Contains(testing::Field(&Tile::word, shownWord)));
  EXPECT_THAT(player.Events().Of("g_popup_show"), testing::Contains(HasSubstr("level_complete_view")));
  player.Tap("ViewCompletedLevelPopup6x4/close");
  player.Wait(0.5);
  EXPECT_TRUE(player.Find("currencyText"));

  player.Tap("next-level");
  player.Wait(2);
  EXPECT_FALSE(player.Find("WinScreen"));
  EXPECT_EQ(player.Text("title"), "Level 2");
  // The first level has sent a start event too, so only the latest one is compared.
  EXPECT_THAT(player.Events().Of("g_start_level").back(),
              AllOf(HasSubstr("level_num=2"), HasSubstr("placement='win'")));
  EXPECT_EQ(console.Take(), "");
}

// The first function is the course that gets cut off, the second examines the state found
// afterwards. Coins, statistics and level number are compared with the same number of wins, so a
// save that holds only some of them fails at the frame where it happened.
TEST(WinTest, AKillAtAnyFrameLeavesTheWinCountedWholeOrNotAtAll) {
  Winner player;
  player.PlayUntilOneMoveIsLeft();
  std::set<int> wins;
  player.KillAtEveryFrame(
      [&] {
        player.WinAndWaitForScreen();
        player.Wait(4);
        player.Tap("next-level");
        player.Wait(2);
      },
      [&] {
        player.Wait(3);
        const Record::UserData& user = player.User().UserData();
        const int won = player.User().LevelNum() - 1;
        wins.insert(won);
        EXPECT_EQ(player.Coins(), StartingCoins + won * FirstWinCoins);
        EXPECT_EQ(user.winStatsNum, won);
        EXPECT_EQ(std::ssize(user.winStatsData.lastTiers), won);
        EXPECT_EQ(user.levelsCompletedTillSegmentUpdate, won);
        // The level is one move from its end, so progress on the board must exist exactly as long
        // as the win hasn't been counted. Finding both, or neither, would mean that board and win
        // were saved apart.
        EXPECT_EQ(user.defaultLevelData->CompletedTotalCategoryCount() == 0, won == 1);
      });
  // Both outcomes must have occurred, otherwise the kills would all lie on one side of the moment
  // when the win is counted.
  EXPECT_THAT(wins, ElementsAre(0, 1));
}

TEST(WinTest, NothingWaitsLongerThanItsAnimation) {
  // In seconds at 60 frames each: Frames is a tolerance of 0.05, Transition about 0.383, and Row
  // below 8 * 0.083 + 0.15 = 0.814.
  constexpr double Frames = 3 / 60.0, Transition = 0.3 + 5 / 60.0;
  constexpr double Swap = 0.25, Row = 8 * 0.083 + 0.15;
  Winner player;
  player.PlayUntilOneMoveIsLeft();
  player.PlayMove();
  double since = player.Now();
  const auto secondsUntil = [&](const std::function<bool()>& condition) {
    player.WaitUntil(condition);
    // The exchange stores the present time as the start of the next measurement, so calls in a row
    // measure adjoining stretches without a gap.
    return player.Now() - std::exchange(since, player.Now());
  };
  const auto& confetti = player.Find("Game_6x4")->Get<Engine::Particles>("confetti");
  const auto isChangingState = [&] { return player.Get<ChangeRootStateNotifier>().IsChangingState(); };
  // One swap completes the last two rows. The win doesn't wait until the second is painted.
  EXPECT_LT(secondsUntil([&] { return confetti.IsPlaying(); }), Swap + Row + 2 * Frames);
  EXPECT_NEAR(secondsUntil(isChangingState), 1.5, Frames);
  EXPECT_LT(secondsUntil(std::not_fn(isChangingState)), Transition + Frames);

  player.Tap("next-level");
  // Set again after the tap, so the measurement starts there and not at the end of the previous
  // transition.
  since = player.Now();
  EXPECT_LT(secondsUntil(std::not_fn(isChangingState)), Transition + Frames);
  player.Wait(1.1 - Transition);  // the tiles appear
  const std::string word = player.Read({0, 0});
  // The word must have moved along with the drag, which shows that the new level takes input as
  // soon as its tiles have appeared.
  player.Drag({0, 0}, {1, 0});
  player.Wait(0.5);
  EXPECT_EQ(player.Read({1, 0}), word);
}

TEST(WinTest, LeavingAtOnceLosesNothingAndEndsTheSequence) {
  ScriptedAds ads;
  Winner player(1, {.install = ads.Installer()});
  LiveConfigs(player).applovinAds.adMinimumLevel.defaultValue = 0;
  player.WinAndWaitForScreen();
  player.Tap("main-menu");
  player.Wait(5);
  EXPECT_TRUE(player.Find("MainMenuScreen"));
  EXPECT_EQ(player.Coins(), StartingCoins + FirstWinCoins);
  // Exactly one ad, the one for leaving. The "before_win" ad, which belongs to the sequence on the
  // win screen, must not follow once the player has left.
  EXPECT_THAT(Placements(ads.interstitials), ElementsAre("win"));
}

TEST(WinTest, WhoeverLeavesEarlySeesTheFlameInPlaceOfTheFlights) {
  for (const auto& [button, destination] :
       {std::pair("next-level", "Game_6x4"), std::pair("main-menu", "MainMenuScreen")}) {
    SCOPED_TRACE(button);
    Winner player(1, {.hasStreakAndChestQuest = true});
    player.WinAndWaitForScreen();
    player.Tap(button);
    // Half a second is too short for the coin flights to run their course, so the popup can only
    // be here if they were cut short.
    EXPECT_TRUE(player.WaitFor("StreakTutorialPopup", 0.5));
    player.Wait(1.5);
    // The label must show the full amount although the flights were dropped.
    EXPECT_EQ(player.Text("currencyText"), "225");
    EXPECT_FALSE(player.Find("WinScreen/flight"));
    for (const char* next : {"nextButton", "continueButton"}) {
      player.WaitFor(next);
      player.Wait(0.5);
      player.Tap(next);
    }
    EXPECT_TRUE(player.WaitFor(destination));
  }
}

TEST(WinTest, AWinScreenThatCannotBeLoadedLeadsToTheMenu) {
  ChangedAssets assets;
  assets.Remove("WinScreen");
  Winner player(1, assets.Path());
  // WinAndWaitForScreen can't be used, since the screen it waits for never comes.
  player.PlayUntilOneMoveIsLeft();
  player.PlayMove();
  EXPECT_TRUE(player.WaitFor("MainMenuScreen"));
  // The win is counted even though no screen could show it.
  EXPECT_EQ(player.User().LevelNum(), 2);
}

TEST(WinTest, InterstitialsBeginAfterTheMinimumLevelAndOneThatFailsStopsNothing) {
  LongAds ads;
  Winner player(1, {.configure = [](auto& configs) { configs.applovinAds.adMinimumLevel.defaultValue = 2; },
                    .install = ads.Installer()});
  player.WinAndWaitForScreen();
  player.Wait(4);
  player.Tap("next-level");
  player.Wait(2);
  // Level 1 lies below the minimum of 2, so neither the win nor the tap on the next button has
  // brought an ad.
  EXPECT_THAT(ads.interstitials, IsEmpty());

  // Cleared by hand so that the checks below can tell when the game shows the banner again: not
  // while the ad is open, but once it has ended, even by failing.
  ads.isBannerShown = false;
  player.WinAndWaitForScreen();
  EXPECT_THAT(ads.interstitials, IsEmpty());  // not before the coins have landed
  player.Wait(4);
  EXPECT_THAT(ads.interstitials,
              ElementsAre(AdsShowPayload{"before_win", player.Level().levelUniqId, "standard", 3}));
  EXPECT_FALSE(ads.isBannerShown);

  ConsoleLines console;
  // The waiting ad throws inside this call, so the console line and the banner can be checked
  // without running another frame.
  ads.ended.ResumeAll();
  EXPECT_THAT(console.Take(), HasSubstr("The interstitial \"before_win\" has failed"));
  EXPECT_TRUE(ads.isBannerShown);
  player.Tap("next-level");
  player.Wait(2);
  EXPECT_EQ(player.Text("title"), "Level 3");
  ASSERT_THAT(Placements(ads.interstitials), ElementsAre("before_win", "win"));
  EXPECT_EQ(ads.interstitials.back(), (AdsShowPayload{"win", player.Level().levelUniqId, "standard", 3}));
}

TEST(WinTest, TheRatingPromptTakesThePlaceOfTheInterstitial) {
  ScriptedAds ads;
  Winner player(9, {.isOnline = true,
                    .configure =
                        [](auto& configs) {
                          configs.rateUsData.levelsCompleted = {5};
                          // With no minimum level an interstitial would be allowed, so an empty
                          // list below means that the prompt or the offer has displaced it.
                          configs.applovinAds.adMinimumLevel.defaultValue = 0;
                        },
                    .install = ads.Installer()});
  player.WinAndWaitForScreen();
  EXPECT_TRUE(player.WaitFor("RateUsDialog"));
  player.Wait(1);
  player.Tap(*player.Buttons().front());
  player.Wait(2);
  EXPECT_FALSE(player.Find("RateUsDialog"));
  EXPECT_THAT(ads.interstitials, IsEmpty());

  player.Tap("TestReviewScreen/closeButton");
  player.Wait(0.1);
  player.Tap("next-level");
  player.Wait(2);
  // Going to the next level may have shown an ad of its own; only those of the second win matter
  // from here.
  ads.interstitials.clear();
  player.WinAndWaitForScreen();
  EXPECT_TRUE(player.WaitFor("SpecialOfferNoAdsPopup"));
  player.Wait(4);
  player.Tap("SpecialOfferNoAdsPopup/closeButton");
  player.Wait(2);
  EXPECT_THAT(ads.interstitials, IsEmpty()) << "a declined offer is enough for one win";
}

TEST(WinTest, WithoutAVideoTheNextPopupWaitsUntilThePlayerKnowsWhy) {
  ScriptedAds ads;
  ads.video = ScriptedAds::Video::NoneAvailable;
  Winner player(1, {.hasStreakAndChestQuest = true, .install = ads.Installer()});
  player.WinAndWaitForScreen();
  // Called by the test itself, so the button is there whatever the game would have decided.
  player.Find("WinScreen")->Find<WinScreenView>()->ShowRewardButton(FirstWinCoins);
  player.Tap("double");
  // Long enough for the popup to appear if nothing held it back. It may come only after the
  // message about the connection has been closed.
  player.Wait(6);
  EXPECT_FALSE(player.Find("StreakTutorialPopup"));
  player.Tap("NoInternetConnectionPopup/noButton");
  EXPECT_TRUE(player.WaitFor("StreakTutorialPopup"));
}

TEST(WinTest, TheVideoDoublesAWinOnce) {
  LongAds ads;
  Winner player(1, {.install = ads.Installer()});
  player.WinAndWaitForScreen();
  auto& screen = *player.Find("WinScreen")->Find<WinScreenView>();
  screen.ShowRewardButton(FirstWinCoins);

  ads.video = ScriptedAds::Video::ClosedEarly;
  player.Tap("double");
  ads.ended.ResumeAll();
  // A video closed early pays nothing and leaves the button in place for another try.
  EXPECT_EQ(player.Coins(), StartingCoins + FirstWinCoins);

  ads.video = ScriptedAds::Video::Earned;
  player.Tap("double");
  // The second tap comes while the video is still running and must not start another.
  player.Tap("double");
  ads.ended.ResumeAll();
  EXPECT_FALSE(player.Find("double"));
  // Calls the handler directly, past the button that is gone. The two placements below are the
  // early-closed video and the earned one, so neither this call nor the extra tap has added a
  // third.
  screen.RewardStarsButtonClick();
  EXPECT_THAT(Placements(ads.videos), ElementsAre("league_star_multiplier", "league_star_multiplier"));
  // The extra 25 is in the balance right after the video ends, while the label gets time to count
  // up to 250.
  EXPECT_EQ(player.Coins(), StartingCoins + 2 * FirstWinCoins);
  player.Wait(8);
  EXPECT_EQ(player.Text("currencyText"), "250");
}

TEST(WinTest, WithoutThePercentageTheCoinsAreStillPaid) {
  Winner player(1, {.configure = [](auto& configs) {
                  configs.winStats.enabled = configs.winStats.levelCompleteViewButtonEnabled = false;
                }});
  player.WinAndWaitForScreen();
  player.Wait(2);
  // The prize must not depend on the percentage being shown first.
  EXPECT_EQ(player.Text("coinsText"), "+ 25");
  EXPECT_FALSE(player.Find("fake-stats"));
  EXPECT_FALSE(player.Find("view-board"));
}

TEST(WinTest, PastTheLastLevelAGameWithoutAServerGoesOn) {
  Winner player(PastTheLastLevel, {.configure = [](auto& configs) { configs.currencyData.enabled = false; }});
  player.WinAndWaitForScreen();
  player.Wait(2);
  EXPECT_EQ(player.Text("level-completed"), "Level complete!");
  EXPECT_FALSE(player.Find("coinsText"));
  player.Tap("next-level");
  player.Wait(2);
  EXPECT_EQ(player.Text("title"), "Surprise level");
}

TEST(WinTest, PastTheLastLevelAGameWithAServerNeedsAConnectionAndNextWorksAgain) {
  LocalBackend backend;
  // The player keeps a pointer to the backend, which is therefore declared first and outlives it.
  Winner player(PastTheLastLevel, {.backend = &backend});
  const auto dismiss = [&] {
    player.Wait(0.5);
    player.Tap("NoInternetConnectionPopup/noButton");
    player.Wait(0.5);
  };
  player.WinAndWaitForScreen();
  // The first message comes without a tap, the second answers the tap on the next button. That
  // failed attempt must leave the button usable, so the same tap succeeds once the player is
  // online.
  dismiss();
  player.Tap("next-level");
  dismiss();
  player.SetOnline(true);
  player.Tap("next-level");
  player.Wait(2);
  EXPECT_EQ(player.Text("title"), "Surprise level");
}

}  // namespace
}  // namespace Tilvane
