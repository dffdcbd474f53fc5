/*
 * Plays whole levels by touch and checks what remains afterwards: progress, coins, analytics
 * events and waiting times. The fixture's helpers build on each other, from a single tap up to
 * solving a level and going on to the next, and they expect the game to stand on the screen they
 * start from. Solve also adds each win's coins to a running total, which the tests compare with
 * the real balance. One test interrupts levels with restarts, kills and pauses, one measures time,
 * and one compares the events of a level word for word.
 */
#include <ctime>
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "Features/Common/Config/RemoteConfigs.h"
#include "Features/Common/Content/LevelsContentSyncer.h"
#include "Features/Common/Navigation/ChangeRootStateNotifier.h"
#include "Features/Economy/Currency/CurrencyService.h"
#include "Features/Modes/WinCount/WinCounter.h"
#include "Support/LevelPlayer.h"
#include "Support/ScriptedAds.h"

// Whole levels from the first launch on, by touches on the real screens.
namespace Tilvane {
namespace {

using testing::ElementsAre;
using testing::ElementsAreArray;

// Begins with one shipped level of every kind.
class LevelsOfEveryKind : public ILevelsConverterHandler {
 public:
  explicit LevelsOfEveryKind(DefaultLevelsContentSyncer& shipped) : _shipped(shipped) {}

  int LevelsCount() override { return _shipped.LevelsCount(); }
  LevelInfo GetLevelData(int number) override {
    // Plain, extra category, hard and timed, double-sided, ciphered.
    static constexpr int First[] = {1, 7, 60, 24, 26};
    // Numbers 1 to 5 are mapped through the table, so 3 gives shipped level 60; from 6 on the
    // number is passed through unchanged.
    return _shipped.GetLevelData(number <= std::ssize(First) ? First[number - 1] : number);
  }

 private:
  DefaultLevelsContentSyncer& _shipped;
};

class PlayThroughTest : public testing::Test {
 protected:
  // A failed ASSERT leaves just this helper, not the calling test, so the test goes on and may
  // report further failures.
  void TapWhenReachable(std::string_view button) {
    ASSERT_TRUE(player.WaitFor(button)) << button;
    Settle();
    player.Tap(button);
  }
  void Settle() {
    player.WaitForTransition();
    player.Wait(0.3);
  }
  // Lasts at least 2.2 seconds: 0.3, then the transition and another 0.3, then 1.6. Tutorials are
  // read last, when the board has had time to appear.
  void WaitForBoard() {
    player.Wait(0.3);
    Settle();
    player.Wait(1.6);
    player.ReadTutorials();
  }
  // The count is the total for the level, not a number of further categories. With two already
  // completed, SolveCategories(2) plays nothing, and Solve finishes just the rest.
  void SolveCategories(int count) {
    for (int move = 0; player.Level().CompletedTotalCategoryCount() < count; ++move) {
      // Stops a level that makes no progress from looping forever.
      ASSERT_LT(move, 100);
      const int solved = player.Level().CompletedTotalCategoryCount();
      ASSERT_TRUE(player.PlayMove());
      // Returns without a pause after the winning move, so that a caller can kill the game or
      // start a clock before the win is shown.
      if (player.Level().IsLevelComplete()) return;
      const bool isSolved = player.Level().CompletedTotalCategoryCount() > solved;
      // A plain swap needs the shortest pause, a completed category a longer one, and the longest
      // is for when the extra category is ready.
      player.Wait(!isSolved ? 0.35 : player.Level().IsExtraCategoryReady() ? 4.5 : 2.5);
    }
  }
  void Solve() {
    SolveCategories(player.Level().CategoryCountWithExtra());
    // Keeps the expected balance. A level won in any other way than through Solve would make the
    // comparison of coins fail.
    coins += player.Get<WinCounter>().LastWin().coins;
  }
  void WinAndGoOn() {
    Solve();
    TapWhenReachable("next-level");
    WaitForBoard();
  }
  void RestartFromPause() {
    for (const char* button : {"pause", "askRestartButton", "restartButton"}) TapWhenReachable(button);
    WaitForBoard();
  }
  void WaitForMenu() {
    ASSERT_TRUE(player.WaitFor("MainMenuScreen"));
    Settle();
  }
  void PlayFromMenu() {
    WaitForMenu();
    player.Tap("play");
    WaitForBoard();
  }
  // Pauses and resumes the running game, with the time skipped in between. The last wait runs
  // frames while the scope that holds both tasks still exists.
  void GoToBackground(std::chrono::seconds duration) {
    Engine::TaskScope work;
    work.Start(player.TheGame().OnPause(true));
    player.SkipTime(duration);
    work.Start(player.TheGame().OnPause(false));
    player.Wait(0.1);
  }
  // The game gets no pause call before it is killed, so it can go on just from what earlier frames
  // have saved.
  void KillAndLaunch() {
    player.Kill();
    player.LaunchToMenu();
    PlayFromMenu();
  }

  // How each attempt ended: "3 fail". Each must name the level that was started last.
  std::vector<std::string> Attempts() {
    std::vector<std::string> attempts;
    // Starts as level 0 with an empty id, so a finish without any start before it fails the
    // comparison below.
    std::pair<int, std::string> started;
    for (const auto& [name, params] : player.Events().all) {
      if (name != "g_start_level" && name != "g_finish_level") continue;
      const std::pair level{std::get<int>(*params.Find("level_num")),
                            std::get<std::string>(*params.Find("level_id"))};
      if (name == "g_start_level") {
        started = level;
        continue;
      }
      EXPECT_EQ(level, started);
      attempts.push_back(std::to_string(level.first) + " " + std::get<std::string>(*params.Find("result")));
    }
    return attempts;
  }

  // Must stay above the player: the install function uses it while the player is being
  // constructed, and the player is destroyed first.
  ScriptedAds ads;
  LevelPlayer player{1,
                     {.configure =
                          [](Config::RemoteConfigs& configs) {
                            // Without the daily reward, wins are what changes the balance that the
                            // tests follow.
                            configs.currencyData.enableDailyReward = false;
                            configs.pictureLevelsData.activateAfterLevel = 5;
                          },
                      .install =
                          [this](Engine::ContainerBuilder& builder) {
                            ads.Installer()(builder);
                            builder.Replace<ILevelsConverterHandler, LevelsOfEveryKind>();
                          }}};
  // Read from the started player, so it must be declared after it.
  int coins = player.Get<CurrencyService>().Core().Balance();
};

// Plays levels 1 to 5 in the order of the table, then the first picture level, each with a
// different interruption. The checks at the end cover all of them together.
TEST_F(PlayThroughTest, LevelsOfEveryKindInARowWithEveryInterruption) {
  SolveCategories(1);
  RestartFromPause();
  EXPECT_EQ(player.Level().CompletedTotalCategoryCount(), 0);
  WinAndGoOn();

  ASSERT_TRUE(player.Level().isHasExtraCategory);
  SolveCategories(2);
  KillAndLaunch();
  EXPECT_EQ(player.Level().CompletedTotalCategoryCount(), 2);
  WinAndGoOn();

  ASSERT_TRUE(player.Level().IsTimerEnabled());
  EXPECT_TRUE(player.Find("level-kind"));
  const float left = player.Level().LimitationTimeLeft();
  GoToBackground(std::chrono::minutes(10));
  // Ten minutes in the background may cost the level's timer at most half a second.
  EXPECT_NEAR(player.Level().LimitationTimeLeft(), left, 0.5);
  // The first round restarts the level, which ends the attempt as "3 fail". The second takes the
  // reward and goes on in the same attempt, so "3 win" follows without another fail.
  for (const char* wayOn : {"OutOfTimePopup/restartButton", "itemReward"}) {
    // Leaves exactly one second on the timer: with 90 left, the limit changes by -89.
    player.User().IncreaseLimitationTimeLimit(1 - player.Level().LimitationTimeLeft());
    TapWhenReachable(wayOn);
    WaitForBoard();
  }
  WinAndGoOn();

  ASSERT_TRUE(player.Level().doubleSided);
  SolveCategories(1);
  // The first pause is simply closed again; the second leads to the main menu.
  for (const char* button : {"pause", "closeButton", "pause", "mainButton"}) TapWhenReachable(button);
  PlayFromMenu();
  GoToBackground(std::chrono::hours(1));
  // After an hour away the game is back at the menu, so the level has to be entered again. Its one
  // completed category must still be there.
  PlayFromMenu();
  EXPECT_EQ(player.Level().CompletedTotalCategoryCount(), 1);
  Solve();
  // Lets a few frames run, because a kill loses what no frame has saved.
  player.Wait(0.1);
  KillAndLaunch();  // before the win is even shown

  ASSERT_TRUE(player.Level().isAnagramLevel);
  Solve();
  TapWhenReachable("main-menu");
  TapWhenReachable("PictureLevelStartPopup/mainButton");
  WaitForBoard();

  ASSERT_TRUE(player.Level().pictureLevel);
  RestartFromPause();
  WinAndGoOn();

  KillAndLaunch();
  // Five ordinary wins lead to level 6. Picture levels count for themselves, from 1 to 2, and
  // don't add to the segment counter, which stays at 5.
  EXPECT_EQ(player.User().LevelNum(), 6);
  EXPECT_EQ(player.User().UserData().pictureLevelsData.levelId, 2);
  EXPECT_EQ(player.Level().levelAttempt, 0);
  EXPECT_EQ(player.Level().CompletedTotalCategoryCount(), 0);
  EXPECT_EQ(player.User().UserData().levelsCompletedTillSegmentUpdate, 5);
  EXPECT_EQ(player.Get<CurrencyService>().Core().Balance(), coins);
  // Level 4 has no win in this list, as the game was killed before that win was shown, though its
  // progress and coins count above.
  EXPECT_THAT(Attempts(), ElementsAre("1 quit", "1 win", "2 win", "3 fail", "3 win", "4 quit", "5 win",
                                      "1 quit", "1 win"));
}

TEST_F(PlayThroughTest, NothingWaitsLongerThanItsAnimation) {
  constexpr double Swap = 0.25, Row = 0.82, Celebration = 1.5, Transition = 0.3;
  constexpr double Frame = Engine::Loop::FrameTime;  // by which each wait may end late
  Engine::Clock& clock = player.TheGame().Loop().GameTime();
  Solve();  // the last swap completes two rows
  const double dropped = clock.Now();
  ASSERT_TRUE(player.WaitUntil([&] { return player.Get<ChangeRootStateNotifier>().IsChangingState(); }));
  // The limit is 0.25 + 2 * 0.82 + 1.5 = 3.39 seconds plus 22 frames of tolerance.
  EXPECT_LT(clock.Now() - dropped, Swap + 2 * (Row + 9 * Frame) + Celebration + 4 * Frame);

  Settle();
  const double tapped = clock.Now();
  const std::clock_t processorTime = std::clock();  // which, unlike real time, ignores other processes
  player.Tap("next-level");
  player.WaitForTransition();
  const double milliseconds = 1000.0 * static_cast<double>(std::clock() - processorTime) / CLOCKS_PER_SEC;
  EXPECT_LT(milliseconds, 300);
  RecordProperty("next_to_input_ms", static_cast<int>(milliseconds));
  EXPECT_LT(clock.Now() - tapped, Transition + 10 * Frame);
  const std::string first = player.Level().tileData[0].word;
  // Comes straight after the transition, without Settle, so it fails if input is still blocked
  // then. The word must have moved from the first tile to the second.
  player.Drag({0, 0}, {1, 0});
  EXPECT_EQ(player.Level().tileData[1].word, first);
}

TEST_F(PlayThroughTest, APlayedLevelLeavesExactlyItsEvents) {
  player.User().CompleteSecondTutorial(false);
  Solve();
  ASSERT_TRUE(player.WaitFor("next-level"));
  Settle();
  RecordedEvents& events = player.Events();
  // Drops the events of the first level, so that the lists below hold just what the second one
  // leaves.
  events.all.clear();
  player.Tap("next-level");
  WaitForBoard();
  // A copy, because the level itself changes while it is solved.
  const Record::LevelData level = player.Level();
  // Solve raises coins, and the start event must report the balance from before that.
  const int coinsAtStart = coins;
  Solve();
  ASSERT_TRUE(player.WaitFor("next-level"));

  std::vector<std::string> names{"g_start_level"};
  // Five events for five categories, the extra one included. Their ids count from 0, so the last
  // has category_id=4.
  names.insert(names.end(), 5, "g_complete_category");
  names.insert(names.end(), {"g_screen_show", "g_item_collected", "g_finish_level"});
  EXPECT_THAT(events.Names(), ElementsAreArray(names));
  const std::string size = Engine::Fill("difficulty='6x4' categories=5 categories_available={0}",
                                        level.categoriesAvailableInitially);
  EXPECT_THAT(events.Of("g_start_level"),
              ElementsAre(Engine::Fill(
                  "level_type='standard' level_status='new' level_id='{0}' level_num=2 random_level=false "
                  "hints_amount=3 placement='win' level_attempt_num=0 seed_num=0 locale_name='EN' {1} "
                  "time_left=-1 coins_amount={2} picture_level=false text_level=false "
                  "streak_status='inactive' streak_days=0 streak_hours_left=-1 streak_milestone=-1",
                  level.levelUniqId, size, coinsAtStart)));
  // The last category is reported after the win has been counted.
  EXPECT_EQ(events.Of("g_complete_category").back(),
            Engine::Fill("level_num=2 random_level=false level_type='standard' level_attempt_num=0 "
                         "locale_name='EN' category_id=4 category_name='{0}' category_type='extra' "
                         "time_left=-1 level_id='{1}' hints_use=0 {2}",
                         level.extraCategory, level.levelUniqId, size));
  // Here coins_amount already includes the coins of this win, unlike in the start event.
  EXPECT_THAT(
      events.Of("g_finish_level"),
      ElementsAre(Engine::Fill(
          "level_type='standard' level_status='new' level_num=2 random_level=false level_id='{0}' "
          "hints_use=0 sec_count={1} placement='WinScreen' result='win' reason='' ads_removed=false "
          "locale_name='EN' hints_amount=3 level_attempt_num=0 seed_num=0 {2} time_left=0 "
          "hints_category_use=0 hints_category_amount=2 coins_amount={3} picture_level=false "
          "text_level=false streak_status='inactive' streak_days=0 streak_hours_left=-1 streak_milestone=-1",
          level.levelUniqId, player.User().LevelTime(), size, coins)));
}

}  // namespace
}  // namespace Tilvane
