/*
 * Plays levels through taps and drags and checks what pausing, running out of time, restarting,
 * leaving and watching ads do to the clocks, the board and the events. The fixture starts a
 * LevelPlayer with scripted ads, and a test then drives it with taps and simulated waits. Settings
 * and configuration must be in place before Open, because Open builds the player from them. Many
 * checks depend on exact waits, so changing a delay in a helper shifts the moment at which the
 * tests look.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "Features/Common/Config/RemoteConfigs.h"
#include "Features/Common/Navigation/ChangeRootStateNotifier.h"
#include "Features/Economy/Currency/CurrencyService.h"
#include "Features/Modes/Play/LimitationPopup.h"
#include "Support/ChangedAssets.h"
#include "Support/ChangedLevels.h"
#include "Support/ConsoleLines.h"
#include "Support/LevelPlayer.h"
#include "Support/ScriptedAds.h"

namespace Tilvane {
namespace {

using testing::AllOf;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::SizeIs;

// Level numbers passed to Open. The tests rely on the content of these levels, such as 39 having a
// time limit and 60 also offering a skip.
constexpr int Untimed = 20, Timed = 39, HardAndTimed = 60;
constexpr double Fade = 0.4;  // of a popup, with frames to spare

// A video takes as long as the test says.
struct SlowAds : ScriptedAds {
  // The base class records the request and settles the result first, and the delay follows. A test
  // can therefore count the video while it is still running. The loop must be set before a
  // positive duration is used, which Open does.
  Engine::Task<bool> ShowRewardedVideoAsync(AdsShowPayload payload) override {
    const bool isEarned = co_await ScriptedAds::ShowRewardedVideoAsync(std::move(payload));
    if (videoSeconds > 0) co_await loop->RealTime().Delay(videoSeconds);
    co_return isEarned;
  }

  Engine::Loop* loop = nullptr;
  double videoSeconds = 0;
};

// Holds the player and its scripted ads, with helpers that turn several taps and waits into one
// step. Since setup belongs to the fixture, values such as the developer flag or an asset path
// stay in force for later calls of Open in the same test.
class GameStateTest : public testing::Test {
 protected:
  // Replaces the configuration and the installer in setup but leaves its other fields alone. The
  // events of the launch are cleared, so the tests see just what happens afterwards.
  void Open(int level, std::function<void(Config::RemoteConfigs&)> configure = {}) {
    setup.configure = std::move(configure);
    setup.install = ads.Installer();
    player = std::make_unique<LevelPlayer>(level, setup);
    ads.loop = &player->TheGame().Loop();
    player->Events().all.clear();
  }
  void TapAndWait(std::string_view button) {
    player->Tap(button);
    player->Wait(Fade);
  }
  // The last button already waits for a fade, so the new attempt is at most about 1.9 seconds old
  // when this returns.
  void RestartFromPause() {
    for (const char* button : {"pause", "askRestartButton", "restartButton"}) TapAndWait(button);
    player->Wait(1.5);
  }
  // Moves the limit and not the time already played. With 40 seconds left and 9 wanted, it adds
  // -31 to the limit.
  void LeaveTime(float seconds) {
    player->User().IncreaseLimitationTimeLimit(seconds - player->Level().LimitationTimeLeft());
  }
  // A tenth of a second is left and two tenths pass, so the limit is crossed, and the popup then
  // has time to fade in.
  void RunOutOfTime() {
    LeaveTime(0.1f);
    player->Wait(0.2 + Fade);
  }
  // Plays moves until the number of completed categories changes. The pause before a move lets the
  // previous swap settle. A failed assertion leaves this helper but not the test that called it.
  void SolveCategory() {
    const int solved = player->Level().CompletedTotalCategoryCount();
    while (player->Level().CompletedTotalCategoryCount() == solved) {
      player->Wait(0.35);
      ASSERT_TRUE(player->PlayMove());
    }
  }
  // Makes a real swap and tells whether the word from the first cell arrived in the second. A
  // blocked board leaves the word where it was. Some tests call it just for the swap.
  bool CanSwap() {
    const std::string first = player->Read({0, 0});
    player->Drag({0, 0}, {1, 0});
    player->Wait(0.4);
    return player->Read({1, 0}) == first;
  }
  std::vector<std::string> Events(std::string_view name) { return player->Events().Of(name); }
  static std::vector<std::string> Placements(const std::vector<AdsShowPayload>& shown) {
    std::vector<std::string> placements;
    for (const AdsShowPayload& ad : shown) placements.push_back(ad.placement);
    return placements;
  }

  // The ads are declared before the player, so they are destroyed after it and outlive the game
  // that was given their installer.
  SlowAds ads;
  PlayerSetup setup;
  std::unique_ptr<LevelPlayer> player;
};

// --- Pause ---

TEST_F(GameStateTest, APauseStopsBothClocksUntilItIsClosed) {
  // The restart question opens on top of the pause and returns to it, so the clocks have to stand
  // through both screens and the three seconds between them.
  Open(Timed);
  TapAndWait("pause");
  const float left = player->Level().LimitationTimeLeft();
  const int played = player->User().LevelTime();
  TapAndWait("askRestartButton");
  EXPECT_FALSE(player->Find("closeButton"));
  player->Wait(3);
  TapAndWait("closeRestartScreenButton");
  EXPECT_EQ(player->Level().LimitationTimeLeft(), left);
  EXPECT_EQ(player->User().LevelTime(), played);

  // A plain tap, since the wait of TapAndWait would add to the two seconds measured here. Level
  // time counts in whole seconds and can be compared exactly, while the limit needs a tolerance.
  player->Tap("closeButton");
  player->Wait(2);
  EXPECT_NEAR(player->Level().LimitationTimeLeft(), left - 2, 0.15);
  EXPECT_EQ(player->User().LevelTime(), played + 2);
  EXPECT_TRUE(CanSwap());
}

// Pause is tapped straight after the drag, before the swap has had time to finish, so no pause
// screen may open.
TEST_F(GameStateTest, PauseIsIgnoredWhileASwapIsProcessed) {
  Open(Untimed);
  player->Drag({0, 0}, {1, 0});
  TapAndWait("pause");
  EXPECT_FALSE(player->Find("closeButton"));
}

// A restart raises the attempt and changes the seed but keeps the unique id of the level, which is
// why both events are matched against the id from before.
TEST_F(GameStateTest, ARestartLaysOutTheNextOrderWithFreshClocks) {
  Open(Timed);
  const Record::LevelData before = player->Level();
  SolveCategory();
  player->Wait(2);
  RestartFromPause();
  EXPECT_EQ(player->Level().levelAttempt, before.levelAttempt + 1);
  EXPECT_NE(player->Level().levelSeedNum, before.levelSeedNum);
  EXPECT_EQ(player->Level().CompletedTotalCategoryCount(), 0);
  // About 1.9 seconds have passed since the restart. The old attempt had already run for more than
  // two seconds before it, so a clock that was carried over would exceed these bounds.
  EXPECT_LT(player->Level().limitationTimePassed, 2.5);
  EXPECT_LE(player->User().LevelTime(), 2);
  EXPECT_THAT(Events("g_finish_level"),
              ElementsAre(AllOf(HasSubstr("level_num=39 "), HasSubstr(before.levelUniqId),
                                HasSubstr("placement='restart' result='quit' reason=''"))));
  EXPECT_THAT(Events("g_start_level"),
              ElementsAre(AllOf(HasSubstr("level_num=39 "), HasSubstr(before.levelUniqId),
                                HasSubstr("level_status='continue'"),
                                HasSubstr("placement='restart' level_attempt_num=1 "))));
  EXPECT_TRUE(CanSwap());
}

TEST_F(GameStateTest, LeavingKeepsTheBoardAndSetsTheLevelTimeToZero) {
  Open(Untimed);
  player->Tap("ShowColorHint");
  SolveCategory();
  player->Wait(2);
  TapAndWait("pause");
  // Read while the pause holds the clock, so it is the same number the finish event reports a
  // moment later. Leaving then sets the level time to zero, and the solved category stays.
  const std::string played = std::to_string(player->User().LevelTime());
  TapAndWait("mainButton");
  ASSERT_TRUE(player->WaitFor("MainMenuScreen"));
  player->Wait(2);
  EXPECT_EQ(player->User().LevelTime(), 0);
  EXPECT_EQ(player->Level().CompletedTotalCategoryCount(), 1);
  EXPECT_THAT(Events("g_finish_level"),
              ElementsAre(AllOf(HasSubstr("level_num=20 "),
                                HasSubstr("hints_use=1 sec_count=" + played +
                                          " placement='PauseScreen' result='quit' reason='game_exit'"))));
}

TEST_F(GameStateTest, OnlyDevelopersCanWinFromThePause) {
  Open(1);
  TapAndWait("pause");
  EXPECT_FALSE(player->Find("winButton"));

  // The flag is part of setup, so it takes effect with the next Open and not in the player that is
  // already running.
  setup.isDeveloper = true;
  Open(1);
  std::vector<WinStatePayload> wins;
  const auto listening = player->Get<ChangeRootStateNotifier>().RequestWinLevel.Subscribe(
      [&](const WinStatePayload& win) { wins.push_back(win); });
  // A copy, because the win button moves the user on to level 2 at once and the record would then
  // describe another level.
  const Record::LevelData level = player->Level();
  player->Tap("ShowColorHint");
  TapAndWait("pause");
  player->Tap("winButton");
  EXPECT_EQ(player->User().LevelNum(), 2);
  // The request for the win screen comes between 1.3 and 1.6 seconds after the tap, although the
  // level number has already changed.
  player->Wait(1.3);
  EXPECT_THAT(wins, IsEmpty());
  player->Wait(0.3);
  ASSERT_THAT(wins, SizeIs(1));
  EXPECT_EQ(wins[0].hintUsed, 1);
  EXPECT_EQ(wins[0].size, level.size);
  EXPECT_EQ(wins[0].categories, level.CategoryCountWithExtra());
}

// --- The time limit ---

TEST_F(GameStateTest, AVideoBringsMoreTimeOnlyWhenItIsEarned) {
  // The popup stays when the video is closed early. Of the two videos just the earned one adds
  // time and logs an action.
  Open(Timed);
  RunOutOfTime();
  EXPECT_FALSE(player->Find("OutOfTimePopup/closeButton"));
  EXPECT_FALSE(player->Find("skipReward"));
  EXPECT_EQ(player->Text("getSwapsText"), "+60 sec");

  ads.video = ScriptedAds::Video::ClosedEarly;
  ads.videoSeconds = 2;
  TapAndWait("itemReward");
  const std::string countdown = player->Text("restartTimerText");
  EXPECT_TRUE(player->Find("getIconLoading"));
  // A second tap while the video runs must not request another. By the comparison below 0.4 + 0.4
  // + 1 = 1.8 of the 2 seconds have passed, so the restart countdown still shows its old text.
  // Another 1.5 seconds later the video is over and the countdown has moved on.
  TapAndWait("itemReward");
  player->Wait(1);
  EXPECT_THAT(ads.videos, SizeIs(1));
  EXPECT_EQ(player->Text("restartTimerText"), countdown);
  player->Wait(1.5);
  EXPECT_TRUE(player->Find("getIconDefault"));
  EXPECT_NE(player->Text("restartTimerText"), countdown);

  ads.video = ScriptedAds::Video::Earned;
  player->Tap("itemReward");
  player->Wait(2 + Fade);
  EXPECT_NEAR(player->Level().LimitationTimeLeft(), 60, 0.5);
  EXPECT_TRUE(CanSwap());
  EXPECT_THAT(Placements(ads.videos), ElementsAre("more_time", "more_time"));
  EXPECT_THAT(Events("g_popup_show"), ElementsAre(AllOf(HasSubstr("'out_of_time'"), HasSubstr("'auto'"))));
  EXPECT_THAT(Events("g_popup_action"), ElementsAre(HasSubstr("'add_time'")));

  // Added time runs out like the first, and the popup has to come back.
  RunOutOfTime();
  EXPECT_TRUE(player->Find("OutOfTimePopup"));
}

// The button is tapped as soon as it can be found, which must do nothing. One second into a
// countdown of three the text says 2, and after four more seconds there has been exactly one
// restart and one finish event.
TEST_F(GameStateTest, TheTimeUpPopupIgnoresEarlyTapsAndRestartsByItself) {
  Open(Timed, [](Config::RemoteConfigs& configs) { configs.timer.timePopupAutoRestartTime = 3; });
  LeaveTime(0.1f);
  ASSERT_TRUE(player->WaitFor("OutOfTimePopup/restartButton"));
  player->TryTap("OutOfTimePopup/restartButton");
  player->Wait(1);
  EXPECT_EQ(player->Text("restartTimerText"), "Restarting in 2");
  player->Wait(4);
  EXPECT_EQ(player->Level().levelAttempt, 1);
  EXPECT_THAT(Events("g_finish_level"), ElementsAre(AllOf(HasSubstr("level_num=39 "),
                                                          HasSubstr("result='fail' reason='out_of_time'"))));
  EXPECT_TRUE(CanSwap());
}

// Without its popup the game would have nothing to tap once the time is over. It logs the failed
// asset and restarts by itself, so the board accepts swaps again.
TEST_F(GameStateTest, ATimeUpPopupThatCannotBeLoadedRestartsTheLevel) {
  ChangedAssets assets;
  assets.Remove("OutOfTimePopup");
  setup.assets = assets.Path();
  Open(Timed);
  ConsoleLines console;
  RunOutOfTime();
  player->Wait(1.5);
  EXPECT_THAT(console.Take(), HasSubstr("OutOfTimePopup"));
  EXPECT_TRUE(CanSwap());
  // The changed assets are local to this test and would be gone before the fixture destroys the
  // player, so the player goes first.
  player.reset();
}

// The first two popups offer a restart without a skip. The third offers the skip and shows no
// restart countdown, so the level waits for a choice.
TEST_F(GameStateTest, AHardLevelCanBeSkippedAfterTwoRestarts) {
  Open(HardAndTimed);
  for (int restart = 0; restart < 2; ++restart) {
    RunOutOfTime();
    EXPECT_FALSE(player->Find("skipReward"));
    player->Tap("OutOfTimePopup/restartButton");
    player->Wait(2);
  }
  RunOutOfTime();
  EXPECT_FALSE(player->Find("restartTimerText"));
  EXPECT_THAT(Events("g_popup_show").back(), HasSubstr("'skip_level'"));
  TapAndWait("skipReward");
  EXPECT_EQ(player->User().LevelNum(), HardAndTimed + 1);
  EXPECT_THAT(Placements(ads.videos), ElementsAre("skip_level"));
  EXPECT_THAT(Events("g_popup_action").back(), HasSubstr("action='skip_level'"));
}

// The popup opened from the clock shares no countdown with the one for time that ran out: two
// seconds pass with an automatic restart set to one, and the attempt stays 0.
TEST_F(GameStateTest, TheClockOffersMoreTimeAndStandsStillMeanwhile) {
  Open(Timed, [](Config::RemoteConfigs& configs) { configs.timer.timePopupAutoRestartTime = 1; });
  TapAndWait("timerButton");
  const float left = player->Level().LimitationTimeLeft();
  player->Wait(2);
  EXPECT_EQ(player->Level().LimitationTimeLeft(), left);
  TapAndWait("MoreTimePopup/closeButton");
  EXPECT_LT(player->Level().LimitationTimeLeft(), left);
  TapAndWait("timerButton");
  TapAndWait("itemReward");
  // The clock ran briefly between the two popups, hence the tolerance of one second around the old
  // time plus 60.
  EXPECT_NEAR(player->Level().LimitationTimeLeft(), left + 60, 1);
  EXPECT_EQ(player->Level().levelAttempt, 0);
  EXPECT_THAT(Events("g_popup_show")[0], AllOf(HasSubstr("'need_more_time'"), HasSubstr("'click'")));
  EXPECT_THAT(Events("g_popup_action"), ElementsAre(HasSubstr("'close'"), HasSubstr("'add_time'")));
}

TEST_F(GameStateTest, ALevelThatWasKilledAfterItsTimeRanOutOffersMoreTimeAgain) {
  Open(Timed);
  SolveCategory();
  RunOutOfTime();
  // The next launch knows just what was stored. The popup has to return without another time-out,
  // with the solved category still counted.
  player->Kill();
  player->Launch();
  player->Wait(Fade);
  TapAndWait("OutOfTimePopup/itemReward");
  EXPECT_NEAR(player->Level().LimitationTimeLeft(), 60, 0.5);
  EXPECT_EQ(player->Level().CompletedTotalCategoryCount(), 1);
}

// A limitation of -1 stands for no limit.
void RemoveLimit(LevelInfo& level) { level.limitation = -1; }

TEST_F(GameStateTest, ATimedLevelWithoutALimitShowsABadgeInPlaceOfTheClock) {
  // Built without Open, which would overwrite the installer that changes the levels.
  player = std::make_unique<LevelPlayer>(Timed, PlayerSetup{.install = ChangedLevels<RemoveLimit>::Install});
  EXPECT_TRUE(player->Find("timerInfiniteButton"));
  EXPECT_FALSE(player->Find("timerButton"));
  EXPECT_TRUE(CanSwap());
}

TEST(LimitationPopupTest, EveryLevelTypeHasAPlacement) {
  using enum LimitationPopup::RewardType;
  using enum AnalyticsLevelType;
  // The level type adds a prefix for daily and event levels and none for picture levels. A skip
  // ignores the type, so even a daily level gives plain "skip_level".
  EXPECT_EQ(LimitationPopup::GetPlacement(OnFail, daily), "daily_out_of_time");
  EXPECT_EQ(LimitationPopup::GetPlacement(More, liveops), "events_more_time");
  EXPECT_EQ(LimitationPopup::GetPlacement(More, picture_mode), "more_time");
  EXPECT_EQ(LimitationPopup::GetPlacement(Skip, daily), "skip_level");
}

// --- Ads and coins ---

void AdsAfterSwaps(Config::RemoteConfigs& configs) {
  // Lets a swap lead to an ad without a completed category, so that tests need not solve one.
  configs.applovinAds.gameplayInterIntervalSwitcherEnabled.defaultValue = true;
}

TEST_F(GameStateTest, ACompletedCategoryStartsACountdownToAnAd) {
  Open(Untimed);
  ads.allowsInterstitials = true;
  SolveCategory();
  ASSERT_TRUE(player->WaitFor("ads-break"));
  // The text is read 0.2 seconds into a second, away from the moment it changes. Three rounds of
  // 0.2 + 0.8 seconds make up the whole countdown, and the ad must not appear before its end.
  for (const char* text : {"Ad break in 3", "Ad break in 2", "Ad break in 1"}) {
    player->Wait(0.2);
    EXPECT_EQ(player->Text("ads-break-text"), text);
    EXPECT_THAT(ads.interstitials, IsEmpty());
    player->Wait(0.8);
  }
  EXPECT_THAT(ads.interstitials,
              ElementsAre(AdsShowPayload{"InLevel", player->Level().levelUniqId, "standard", Untimed}));
  EXPECT_THAT(Events("adbreak_icon_showed"), SizeIs(1));
}

TEST_F(GameStateTest, ThereIsOneAdBreakAtATimeAndItEndsWithTheLevel) {
  Open(Untimed, AdsAfterSwaps);
  ads.allowsInterstitials = true;
  // Three swaps in a little over a second all fall into the first break, so they must not queue
  // further ads.
  for (int swap = 0; swap < 3; ++swap) CanSwap();
  player->Wait(6);
  EXPECT_THAT(Placements(ads.interstitials), ElementsAre("InLevel"));

  CanSwap();
  ASSERT_TRUE(player->WaitFor("ads-break"));
  // The level is left during the countdown. Five seconds are longer than the three it takes, so a
  // break that outlived its level would show a second "InLevel" ad.
  TapAndWait("pause");
  TapAndWait("mainButton");
  player->Wait(5);
  EXPECT_THAT(Placements(ads.interstitials), ElementsAre("InLevel", "OnMainMenu"));
}

// With the countdown switched off an ad follows a swap directly, and no icon is logged. The swap
// with 9 seconds left brings none, and the one with 13 left brings the first.
TEST_F(GameStateTest, NoAdInterruptsTheLastSeconds) {
  Open(Timed, [](Config::RemoteConfigs& configs) {
    AdsAfterSwaps(configs);
    configs.applovinAds.gameplayAdBreakEnabled.defaultValue = false;
  });
  ads.allowsInterstitials = true;
  for (const float secondsLeft : {9, 13}) {
    LeaveTime(secondsLeft);
    CanSwap();
    player->Wait(2.5);
    EXPECT_THAT(ads.interstitials, SizeIs(secondsLeft < 10 ? 0 : 1));
  }
  EXPECT_THAT(Events("adbreak_icon_showed"), IsEmpty());
}

// The minimum itself does not count as above it: level 20 with a minimum of 20 gives 20 - 20 = 0
// ads, and with a minimum of 19 it gives one.
TEST_F(GameStateTest, ARestartShowsAnAdOnlyAboveTheMinimumLevel) {
  for (const int minimum : {Untimed, Untimed - 1}) {
    Open(Untimed,
         [=](Config::RemoteConfigs& configs) { configs.applovinAds.adMinimumLevel.defaultValue = minimum; });
    RestartFromPause();
    EXPECT_THAT(ads.interstitials, SizeIs(Untimed - minimum));
  }
  EXPECT_THAT(Placements(ads.interstitials), ElementsAre("OnRestart"));
}

// Two clocks are checked: first the limit of the level, then the restart countdown of the time-up
// popup. The second wait of three seconds is longer than that countdown of two, so a running one
// would have restarted the level.
TEST_F(GameStateTest, NoClockRunsBehindTheNoConnectionPopup) {
  Open(Timed, [](Config::RemoteConfigs& configs) { configs.timer.timePopupAutoRestartTime = 2; });
  ads.video = ScriptedAds::Video::NoneAvailable;
  TapAndWait("rvButton");
  const float left = player->Level().LimitationTimeLeft();
  player->Wait(1);
  EXPECT_EQ(player->Level().LimitationTimeLeft(), left);
  TapAndWait("noButton");

  RunOutOfTime();
  player->Tap("itemReward");
  player->Wait(3);
  TapAndWait("noButton");
  EXPECT_TRUE(player->Find("OutOfTimePopup"));
}

TEST_F(GameStateTest, AVideoPaysCoinsAndCostsNoTime) {
  Open(Timed);
  CurrencyService& coins = player->Get<CurrencyService>();
  const int balance = coins.Core().Balance();
  const float left = player->Level().LimitationTimeLeft();
  ads.video = ScriptedAds::Video::ClosedEarly;
  TapAndWait("rvButton");
  EXPECT_EQ(coins.Core().Balance(), balance);

  // The clock is compared right after a video of three seconds, so a running clock would miss the
  // tolerance of one. The coins get two more seconds to arrive. The video closed early before this
  // paid nothing and logged no item.
  ads.video = ScriptedAds::Video::Earned;
  ads.videoSeconds = 3;
  player->Tap("rvButton");
  player->Wait(3);
  EXPECT_NEAR(player->Level().LimitationTimeLeft(), left, 1);
  player->Wait(2);
  EXPECT_EQ(coins.Core().Balance(), balance + coins.RV().RewardNum());
  EXPECT_THAT(
      Events("g_item_collected"),
      ElementsAre(AllOf(HasSubstr("'ad_rewarded'"), HasSubstr("'gamescreen'"), HasSubstr("'coins'"))));
}

}  // namespace
}  // namespace Tilvane
