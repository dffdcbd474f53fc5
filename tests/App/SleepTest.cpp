#include <gtest/gtest.h>

#include "Support/LevelPlayer.h"
#include "Support/TriviaPlayer.h"

namespace Tilvane {
namespace {

using Engine::Loop;

// Lets time pass as the window does, sleeping whenever the loop is idle. Returns the number of frames.
int LeaveAlone(Player& player, double seconds) {
  Loop& loop = player.TheGame().Loop();
  Engine::Scene& scene = player.TheGame().Scene();
  int frames = 0;
  for (const double end = loop.RealTime().Now() + seconds; loop.RealTime().Now() < end; ++frames) {
    if (scene.HasChanged()) {
      Engine::DrawList frame;
      scene.Draw(frame, 0.25f);
    } else {
      const double sleep = std::min(loop.IdleTime(), end - loop.RealTime().Now()) + 0.001;
      loop.SkipIdleTime(std::max(sleep - Loop::FrameTime, 0.0));
    }
    loop.RunFrame(Loop::FrameTime);
  }
  return frames;
}

TEST(SleepTest, ABoardAtRestNeedsAFrameASecondAndItsClockGoesOn) {
  LevelPlayer player(20);
  player.Wait(6);
  const int time = player.User().LevelTime();
  EXPECT_LT(LeaveAlone(player, 30), 50);
  EXPECT_NEAR(player.User().LevelTime(), time + 30, 1);
}

TEST(SleepTest, ATriviaTableSleepsAtRestButNotBetweenTheStepsOfADrop) {
  TriviaPlayer player;
  player.EnterLevel(1);
  player.Wait(11);  // until the events of the beginning have been stored
  EXPECT_LT(LeaveAlone(player, 30), 50);

  const int word = *player.RightWord();
  player.Hold(word, player.Card(player.CardOf(word)).CanvasPosition());
  LeaveAlone(player, 1);
  player.Lift();
  player.TheGame().Loop().RunFrame(Loop::FrameTime);  // a touch gets its frame at once
  LeaveAlone(player, 1);
  EXPECT_TRUE(player.WordsIn(player.CardOf(word)).contains(word));
}

TEST(SleepTest, ATimeLimitEndsOnTime) {
  LevelPlayer player(39);
  player.Wait(6);
  const double left = player.Level().LimitationTimeLeft();
  EXPECT_LT(LeaveAlone(player, left - 0.1), 5 * left);
  EXPECT_FALSE(player.Level().IsTimerEnded());
  EXPECT_LT(player.TheGame().Loop().IdleTime(), 0.11);
  LeaveAlone(player, 0.15);
  EXPECT_TRUE(player.Level().IsTimerEnded());
}

}  // namespace
}  // namespace Tilvane
