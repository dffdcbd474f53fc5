/*
 * Checks that callers who ask while a shared task is running get the result of that one run. The
 * fixture's coroutine raises a counter when its body begins and returns that number after a second
 * on the loop's game clock, so a result tells which run a caller joined.
 */
#include <gtest/gtest.h>

#include "Engine/Async/SharedTask.h"
#include "Engine/Loop/Loop.h"
#include "Support/Started.h"

namespace Engine {
namespace {

struct SharedTaskTest : testing::Test {
  Task<int> Work(bool fails = false) {
    const int run = ++runs;
    co_await loop.GameTime().Delay(1);
    if (fails) throw std::runtime_error("failed");
    co_return run;
  }

  Loop loop;
  int runs = 0;
  SharedTask<int> shared;
};

TEST_F(SharedTaskTest, CallersShareOneRunThatOutlivesTheFirst) {
  std::optional<Started<int>> first(shared.StartOrJoin(Work()));
  // The body of this second Work() must not begin, or runs would be 2.
  const Started second(shared.StartOrJoin(Work()));
  first.reset();
  loop.Advance(1.1);
  EXPECT_EQ(*second, 1);
  EXPECT_EQ(runs, 1);
}

TEST_F(SharedTaskTest, ACallerMayStartTheNextRunAtOnce) {
  const Started twice([](SharedTaskTest& test) -> Task<int> {
    co_await test.shared.StartOrJoin(test.Work());
    co_return co_await test.shared.StartOrJoin(test.Work());
  }(*this));
  // Two runs of one second each fit into 2.1 seconds.
  loop.Advance(2.1);
  EXPECT_EQ(*twice, 2);
}

TEST_F(SharedTaskTest, AFailureOrAStopReachesEveryCaller) {
  const Started first(shared.StartOrJoin(Work(true))), second(shared.StartOrJoin(Work()));
  loop.Advance(1.1);
  EXPECT_EQ(first.Failure(), "failed");
  EXPECT_EQ(second.Failure(), "failed");

  const Started stopped(shared.StartOrJoin(Work()));
  shared.Stop();
  EXPECT_EQ(stopped.Failure(), Cancelled().what());
  EXPECT_FALSE(shared.IsRunning());
}

}  // namespace
}  // namespace Engine
