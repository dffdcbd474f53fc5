/*
 * Plays through the daily streak: counting a win, the popups and the menu widget, the prizes at
 * milestones, and what clock changes and kills do to them. Some tests win real levels and check
 * screens and events; others call CountWin directly and move the clock, which makes many days
 * cheap. A day counts once, so the clock has to move on before the next win can count. The
 * recorders of sound and vibration replace the real ones in the container.
 */
#include <gmock/gmock.h>

#include "Features/Meta/Streak/StreakFacade.h"
#include "Features/Meta/Streak/StreakService.h"
#include "Features/Meta/Streak/StreakViews.h"
#include "Support/ConsoleLines.h"
#include "Support/LiveConfigs.h"
#include "Support/RecordingSpeaker.h"
#include "Support/RecordingVibrator.h"
#include "Support/RegularPlayer.h"

namespace Tilvane {
namespace {

using namespace std::chrono_literals;
using testing::AllOf;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;

class StreakTest : public testing::Test {
 protected:
  StreakService& Streak() { return player.Get<StreakService>(); }
  // Empty when the win adds nothing to the streak, as with a second win on the same day or a
  // locale without streaks.
  std::optional<StreakWin> CountWin() { return player.Get<StreakFacade>().CountWin(); }

  // A win on each of that many days; then it is the day after.
  void WinFor(int days) {
    // After WinFor(2) the streak stands at 2 and today's win is still open, so the next one makes
    // it 3.
    for (int day = 0; day < days; ++day) {
      EXPECT_TRUE(CountWin());
      player.SkipTime(24h);
    }
  }

  // The recorders come before the player, so they outlive the game that uses them.
  RecordingSpeaker speaker;
  RecordingVibrator phone;
  RegularPlayer player{{.install = [&](Engine::ContainerBuilder& builder) {
    builder.Replace<Engine::ISpeaker>(speaker);
    builder.Replace<Velmora::Vibrator>(phone);
  }}};
};

TEST_F(StreakTest, TheFirstWinTeachesTheFlameAndTheMenuShowsIt) {
  ConsoleLines console;
  EXPECT_FALSE(player.Find("streakWidgetButton"));
  player.OpenLevel();
  player.Win();
  player.TapWhenReady("StreakTutorialPopup/nextButton");
  EXPECT_EQ(player.Text("milestoneLabel"), "3");
  player.TapWhenReady("StreakTutorialPopup/continueButton");
  // The event describes the streak as it was before this win, hence 0 days and -1 for the values
  // that don't exist yet; the popup's event below already says 1.
  EXPECT_THAT(player.Events().Of("g_finish_level"),
              ElementsAre(HasSubstr(
                  "streak_status='inactive' streak_days=0 streak_hours_left=-1 streak_milestone=-1")));
  EXPECT_THAT(player.Events().Of("g_popup_action"),
              ElementsAre(AllOf(HasSubstr("placement='win' action='next'"),
                                HasSubstr("'streak_first' streak_days=1")),
                          HasSubstr("action='continue'")));

  player.Tap("next-level");
  player.Wait(2);
  EXPECT_THAT(player.Events().Of("g_start_level").back(),
              HasSubstr("streak_status='active' streak_days=1 streak_hours_left=12 streak_milestone=3"));
  // A second win on the same day leaves the streak alone, so no popup may come, however long one
  // waits.
  player.Win();
  player.Wait(6);
  EXPECT_FALSE(player.Find("StreakPopup"));

  player.GoToMenu();
  EXPECT_EQ(player.Text("streakDays"), "1");
  player.Tap("streakWidgetButton");
  player.TapWhenReady("infoButton");
  EXPECT_TRUE(player.Find("infoBubble"));
  // The bubble closes by itself, without a tap.
  player.Wait(3);
  EXPECT_FALSE(player.Find("infoBubble"));
  player.TapWhenReady("continueButton");
  player.Wait(1);
  EXPECT_TRUE(player.Find("MainMenuScreen"));
  EXPECT_EQ(console.Take(), "");
}

TEST_F(StreakTest, AMilestoneIsSavedWithTheWinAndPaidOnceWhereverTheGameIsKilled) {
  WinFor(2);
  player.Launch();
  // The flame is unlit because today's win is still missing, though the two days are kept.
  EXPECT_EQ(player.Text("unlitStreakDays"), "2");
  player.Tap("streakWidgetButton");
  player.Wait(0.5);
  EXPECT_THAT(player.Text("hoursReset"), HasSubstr("12 h"));
  EXPECT_EQ(player.Text("playLevelButtonLabel"), "Play level 5");
  player.TapWhenReady("playLevelButton");
  player.Wait(2);
  ASSERT_EQ(player.User().LevelNum(), 5);
  ASSERT_TRUE(player.Find("tiles"));

  constexpr int Before = 200, ForLevel = 25, ForMilestone = 30;
  // The first function plays the win up to the paid prize; the second checks what a kill on the
  // way has left behind.
  player.KillAtEveryFrame(
      [&] {
        player.Win();
        player.WaitFor("StreakPopup");
        player.Wait(0.8);
        // The popup opens with 225, the prize not yet included, and shows 255 after the tap. The
        // saved balance holds the prize from the win on, as the check after a kill demands.
        EXPECT_EQ(player.Text("currencyText"), std::to_string(Before + ForLevel));
        player.TapWhenReady("StreakPopup/continueButton");
        player.Wait(1);
        EXPECT_EQ(player.Text("currencyText"), std::to_string(Before + ForLevel + ForMilestone));
        // Each balance contains what has been reported so far.
        EXPECT_THAT(player.Events().Of("g_finish_level"),
                    ElementsAre(AllOf(HasSubstr("coins_amount=225"),
                                      HasSubstr("streak_status='inactive' streak_days=2"))));
        EXPECT_THAT(player.Events().Of("g_item_collected"),
                    ElementsAre(AllOf(HasSubstr("'winscreen'"), HasSubstr("item_amount=225 item_diff=25"),
                                      HasSubstr("free_coins=225")),
                                AllOf(HasSubstr("'streak_prize'"), HasSubstr("item_amount=255 item_diff=30"),
                                      HasSubstr("free_coins=255"))));
        std::vector<std::string> names = player.Events().Names();
        // Keeps the two kinds of events whose order matters: the level's coins, the finished
        // level, then the prize.
        std::erase_if(names, [](const std::string& name) {
          return name != "g_finish_level" && name != "g_item_collected";
        });
        EXPECT_THAT(names, ElementsAre("g_item_collected", "g_finish_level", "g_item_collected"));
      },
      [&] {
        // The level number tells whether the win was saved. Just two outcomes are allowed: 2 days
        // with 200 coins, or 3 days with 255, and nothing in between.
        const bool isWon = player.User().LevelNum() == 6;
        EXPECT_EQ(Streak().CurrentStreakDay(), isWon ? 3 : 2);
        EXPECT_EQ(player.Coins(), Before + (isWon ? ForLevel + ForMilestone : 0));
        // A saved win needs a new day before another counts. That is day 4, which pays nothing, so
        // 255 stays. A lost win is counted again today as day 3 and pays its 30 without the
        // level's 25, which makes 230.
        player.SkipTime(isWon ? 24h : 0h);
        CountWin();
        EXPECT_EQ(player.Coins(), Before + (isWon ? ForLevel : 0) + ForMilestone);
      });
}

TEST_F(StreakTest, WithCoinsSwitchedOffAMilestoneIsCelebratedAndPaysNothing) {
  WinFor(2);
  player.Setup().configure = [](Config::RemoteConfigs& config) { config.currencyData.enabled = false; };
  // The changed config takes effect with a new launch.
  player.Launch();
  const int coins = player.Coins();
  player.OpenLevel();
  player.Win();
  player.WaitFor("StreakPopup");
  EXPECT_THAT(speaker.played.back(), HasSubstr("PopupOpened"));
  // Forgets the sounds up to the opening of the popup, so that what follows belongs to the filling
  // bar.
  speaker.played.clear();
  phone.played.clear();
  player.Wait(2);
  EXPECT_THAT(speaker.played, ElementsAre(HasSubstr("ValidationPicture")));
  EXPECT_THAT(phone.played, ElementsAre(HapticsType::Selection))
      << "the full bar, in the player's click style";
  EXPECT_EQ(player.Text("milestoneLabel"), "7");
  player.TapWhenReady("StreakPopup/continueButton");
  EXPECT_EQ(player.Coins(), coins);
}

TEST_F(StreakTest, FortyDaysPayEachMilestoneOnce) {
  std::vector<std::pair<int, int>> prizes;
  for (int day = 1; day <= 40; ++day) {
    const int before = player.Coins();
    EXPECT_TRUE(CountWin());
    // The same day can't be counted twice, so it can't pay twice either.
    EXPECT_FALSE(CountWin());
    if (player.Coins() != before) {
      prizes.emplace_back(day, player.Coins() - before);
      // The game gets one frame after the prize and is then killed; the day checked below has to
      // survive that.
      player.Wait(Engine::Loop::FrameTime);
      player.Kill();
      player.Launch();
    }
    EXPECT_EQ(Streak().CurrentStreakDay(), day);
    player.SkipTime(24h);
  }
  // A prize paid again by a later win would add a pair here.
  EXPECT_THAT(prizes,
              ElementsAre(std::pair(3, 30), std::pair(7, 70), std::pair(14, 150), std::pair(30, 300)));
}

TEST_F(StreakTest, ALapsedFlameGoesOutWhenTheMenuOpensAndAClockSetBackKeepsIt) {
  WinFor(4);
  // Goes from the fifth day back to the second, before the last counted win, and the next win
  // still adds a day.
  player.SkipTime(-72h);
  EXPECT_TRUE(CountWin());
  EXPECT_EQ(Streak().CurrentStreakDay(), 5);

  player.OpenLevel();
  // Two days after the last win, a whole day without one lies between, which puts the flame out.
  player.SkipTime(48h);
  player.GoToMenu();
  EXPECT_EQ(player.Text("unlitStreakDays"), "0");
  EXPECT_EQ(Streak().NextMilestoneDay(), 3);
  const std::optional<StreakWin> win = CountWin();
  // A restarted streak begins at 0 but isn't the first one, so it isn't taught again.
  EXPECT_FALSE(win->isFirstActivation);
  EXPECT_EQ(win->popup.previousDay, 0);
  EXPECT_EQ(Streak().CurrentStreakDay(), 1);
  EXPECT_EQ(Streak().NextMilestoneDay(), 3);
}

TEST_F(StreakTest, AStartWithAClockThatRunsAheadCostsNothing) {
  WinFor(4);
  player.SkipTime(240h);
  player.Launch();
  EXPECT_EQ(player.Text("unlitStreakDays"), "0");
  // With the clock put right, the 4 days are back: the 0 shown in between must not have replaced
  // them in the saved record.
  player.SkipTime(-240h);
  player.Launch();
  EXPECT_EQ(player.Text("unlitStreakDays"), "4");
  EXPECT_EQ(Streak().NextMilestoneDay(), 7);
}

TEST_F(StreakTest, TheFirstDayPaysNoMilestoneAndWithoutAnyTheFlameJustCounts) {
  // A reference into the running game's configs, so the changes below count at once, without a
  // launch.
  Config::StreakConfigData& config = LiveConfigs(player).streakData;
  config.locale = {"DE"};
  EXPECT_FALSE(CountWin());
  config.locale = {"EN"};
  config.milestones = {{1, 50}};
  const int before = player.Coins();
  // The milestone stands at day 1, yet the first win pays nothing and the second brings the 50.
  WinFor(1);
  EXPECT_EQ(player.Coins(), before);
  WinFor(1);
  EXPECT_EQ(player.Coins(), before + 50);

  // With no milestone left the third day still counts, but there is nothing for a progress bar to
  // lead to.
  config.milestones.clear();
  EXPECT_TRUE(CountWin());
  player.OpenLevel();
  player.GoToMenu();
  player.Tap("streakWidgetButton");
  player.Wait(0.5);
  EXPECT_EQ(player.Text("dayActiveCounter"), "3");
  EXPECT_FALSE(player.Find("StreakPopup/progressBar"));
}

TEST_F(StreakTest, HoursAreRoundedUp) {
  // At 23:30 half an hour is left and gives 1; at 22:59 it is 61 minutes, which give 2. Midnight
  // itself starts a full day of 24.
  for (const auto& [time, hours] : {std::pair("23:30", 1), std::pair("00:00", 24), std::pair("22:59", 2)}) {
    player.SetDate(std::string("2026-03-11 ") + time);
    EXPECT_EQ(StreakService::HoursUntilReset(), hours) << time;
  }
}

TEST(StreakProgressBarTest, TheFillIsTheWayFromOneMilestoneToTheNext) {
  // Day 4 is one of the four days from 3 to 7, so a quarter. A day before the start gives 0 and
  // not a negative fill, and a span of no days gives a full bar instead of a division by zero.
  EXPECT_EQ(StreakProgressBarView::CalculateFill(4, 3, 7), 0.25f);
  EXPECT_EQ(StreakProgressBarView::CalculateFill(1, 3, 7), 0);
  EXPECT_EQ(StreakProgressBarView::CalculateFill(7, 7, 7), 1);
}

}  // namespace
}  // namespace Tilvane
