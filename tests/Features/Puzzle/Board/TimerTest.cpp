/*
 * Steps a timer by hand and counts how often it asks to be saved.
 */
#include <gtest/gtest.h>

#include "Features/Puzzle/Board/Timer.h"

namespace Tilvane {
namespace {

TEST(TimerTest, AsksToSaveAboutEveryFiveSeconds) {
  Timer timer;
  int saves = 0;
  const auto connection = timer.SaveTimersEvent.Subscribe([&] { ++saves; });
  timer.Update(100);
  timer.ActivateTimer(12.5);
  for (int second = 0; second < 5; ++second) timer.Update(1);
  EXPECT_EQ(timer.TimeLeft(), 17.5);
  EXPECT_EQ(saves, 0);
  timer.DeactivateTimer();
  // Time passing while inactive is ignored, so the next half second makes 5.5 counted seconds.
  timer.Update(100);
  timer.ActivateTimer();
  timer.Update(0.5);
  EXPECT_EQ(saves, 1);
}

}  // namespace
}  // namespace Tilvane
