/*
 * Checks how long the loop may sleep before somebody needs a frame, and what skipping that time
 * does to the clocks. Each case starts one kind of wait, compares the idle time, then cancels it
 * to see that nothing of the wait remains.
 */
#include <gtest/gtest.h>

#include "Engine/Async/TaskScope.h"
#include "Engine/Loop/Loop.h"

namespace Engine {
namespace {

TEST(IdleTimeTest, LastsUntilSomebodyNeedsAFrame) {
  struct Case {
    const char* name;
    double idleTime;
    std::function<Task<>(Loop&)> wait;
  };
  // The loop starts at 1000.25, so the next whole second is 0.75 away, the longest sleep here. At
  // half speed 0.2 of game time takes 0.2 / 0.5 = 0.4 seconds.
  const std::vector<Case> cases{
      {"the next whole second", 0.75, [](Loop& loop) -> Task<> { co_await loop.RealTime().Delay(60); }},
      {"game time at half speed", 0.4, [](Loop& loop) -> Task<> { co_await loop.GameTime().Delay(0.2); }},
      {"real time", 0.3, [](Loop& loop) -> Task<> { co_await loop.RealTime().Delay(0.3); }},
      {"wall time", 0.5, [](Loop& loop) -> Task<> { co_await loop.WallTime().Delay(0.5); }},
      {"a condition", 0.1, [](Loop& loop) -> Task<> { co_await loop.Until([] { return false; }); }},
      {"the next frame", 0, [](Loop& loop) -> Task<> { co_await loop.NextFrame(); }},
      {"the end of a phase", 0, [](Loop& loop) -> Task<> { co_await loop.EndOf(Phase::Update); }},
      {"a request", 0.05, [](Loop& loop) -> Task<> { co_return loop.RequestFrame(0.05); }},
      {"a sum of frame lengths", 0,
       [](Loop& loop) -> Task<> { co_return static_cast<void>(loop.DeltaTime()); }},
  };
  for (const auto& [name, idleTime, wait] : cases) {
    Loop loop(1000.25);
    loop.SetTimeScale(0.5);
    loop.RunFrame(0);
    TaskScope work;
    work.Start(wait(loop));
    EXPECT_NEAR(loop.IdleTime(), idleTime, 1e-9) << name;
    work.Cancel();
    loop.RunFrame(0);
    EXPECT_NEAR(loop.IdleTime(), 0.75, 1e-9) << name;
  }
}

TEST(IdleTimeTest, ATimerEndsOnTimeAndIsFollowedByAnotherFrame) {
  Loop loop;
  // The coroutine uses the lambda's captures after it is suspended, so the lambda is declared
  // before the scope and outlives the task.
  const auto wait = [&]() -> Task<> { co_await loop.GameTime().Delay(0.75); };
  TaskScope work;
  work.Start(wait());
  loop.RunFrame(0);
  loop.SkipIdleTime(loop.IdleTime());
  // The clocks have reached the end of the delay, but the task is resumed by the next frame, not
  // by the skip.
  EXPECT_FALSE(work.IsIdle());
  for (Clock* clock : {&loop.GameTime(), &loop.RealTime(), &loop.WallTime()}) EXPECT_EQ(clock->Now(), 0.75);
  loop.RunFrame(0);
  EXPECT_TRUE(work.IsIdle());
  EXPECT_EQ(loop.IdleTime(), 0);
}

TEST(IdleTimeTest, AStoppedProcessCostsLittleGameTime) {
  Loop loop;
  loop.SkipIdleTime(3600);
  // Real time takes the whole hour, game time one second of it.
  EXPECT_EQ(loop.GameTime().Now(), 1);
  EXPECT_EQ(loop.RealTime().Now(), 3600);
}

}  // namespace
}  // namespace Engine
