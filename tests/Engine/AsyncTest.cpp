/*
 * Tests the coroutine tasks on a loop that the test advances by hand, so time passes only in
 * RunFrame and Advance. Tasks are started in a TaskScope, which owns them and destroys their
 * frames when it is cancelled or goes away. Most tests let tasks append to a shared log and
 * compare the whole string, so it proves both the order of events and that nothing ran which
 * should have been dropped. Guard counts destroyed frames where the moment of destruction matters.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <stdexcept>
#include <string>

#include "Engine/Async/Combine.h"
#include "Engine/Async/Completion.h"
#include "Engine/Async/TaskScope.h"
#include "Engine/Core/Console.h"
#include "Engine/Loop/Loop.h"
#include "Engine/Motion/Motion.h"

namespace Engine {
namespace {

struct Guard {
  ~Guard() { ++count; }
  int& count;
};

class AsyncTest : public testing::Test {
 public:
  Loop loop;
  // Declared after the loop and so destroyed before it: tasks that are left over go while the
  // clocks they wait on still exist.
  TaskScope scope;
  std::string log;
  Task<> Log(std::string text) {
    log += text;
    co_return;
  }
  // The text is taken by value because it must live in the coroutine's frame until the delay is
  // over.
  Task<> LogAfter(double seconds, std::string text) {
    co_await loop.GameTime().Delay(seconds);
    log += text;
  }
  Task<> Fail(std::string text) {
    co_await loop.NextFrame();
    throw std::runtime_error(text);
  }
};

// Every kind of wait, two coroutines deep, given up in the middle: the frames go, the guards run, and nothing
// is resumed afterwards.
TEST_F(AsyncTest, DestroyingAScopeEndsEveryKindOfWait) {
  Completion<> completion;
  Completion<int> number;
  std::stop_source stop;
  // The captures live in the lambda and not in the coroutine's frame, so this list has to outlive
  // the tasks made from it.
  const std::vector<std::pair<std::string, std::function<Task<>()>>> waits = {
      {"game time", [&]() -> Task<> { co_await loop.GameTime().Delay(1); }},
      {"real time", [&]() -> Task<> { co_await loop.RealTime().Delay(1); }},
      {"wall time", [&]() -> Task<> { co_await loop.WallTime().Delay(1); }},
      {"next frame", [&]() -> Task<> { co_await loop.NextFrame(); }},
      {"end of update", [&]() -> Task<> { co_await loop.EndOf(Phase::Update); }},
      {"end of frame", [&]() -> Task<> { co_await loop.EndOf(Phase::EndOfFrame); }},
      {"condition", [&]() -> Task<> { co_await loop.Until([] { return false; }); }},
      {"completion", [&]() -> Task<> { co_await completion.Wait(); }},
      {"completion with a value", [&]() -> Task<> { co_await number.Wait(); }},
      {"worker", [&]() -> Task<> { co_await loop.OnWorker([] { return std::string(100, 'x'); }); }},
      {"all of", [&]() -> Task<> { co_await AllOf(LogAfter(1, "a"), LogAfter(2, "b")); }},
      {"any of", [&]() -> Task<> { co_await AnyOf(LogAfter(1, "a"), LogAfter(2, "b")); }},
      {"stoppable", [&]() -> Task<> { co_await WithStop(stop.get_token(), LogAfter(1, "a")); }},
  };
  for (const auto& [name, wait] : waits) {
    SCOPED_TRACE(name);
    int guards = 0;
    auto inner = [&]() -> Task<> {
      Guard guard{guards};
      co_await wait();
      log += "resumed";
    };
    auto outer = [&]() -> Task<> {
      Guard guard{guards};
      co_await inner();
    };
    {
      TaskScope doomed;
      doomed.Start(outer());
      EXPECT_EQ(guards, 0);
    }
    // One guard in the inner frame and one in the outer: both must be gone when the scope ends.
    EXPECT_EQ(guards, 2);
    // Fires whatever the dropped task could have been waiting for; one still registered would now
    // write to the log. The sources are then replaced by fresh ones for the next entry, and three
    // seconds outlast the longest delay of two.
    completion.Set();
    number.Set(1);
    stop.request_stop();
    completion = {};
    number = {};
    stop = {};
    loop.Advance(3);
    EXPECT_EQ(log, "");
  }
}

TEST_F(AsyncTest, ContinuationsRunInsideTheCallThatCompletesThemAndMayDestroyOthers) {
  Completion<int> number;
  TaskScope doomed;
  auto first = [&]() -> Task<> {
    log += std::to_string(co_await number.Wait());
    doomed.Cancel();
    // Replaces the completion while the Set that resumed this coroutine is still running. The copy
    // made below shares the old state, so that call can finish.
    number = {};
  };
  auto second = [&]() -> Task<> {
    co_await number.Wait();
    log += "never";
  };
  scope.Start(first());
  doomed.Start(second());
  Completion<int> same = number;
  EXPECT_TRUE(same.Set(7));
  // A completion takes one value; a later one is refused and changes nothing.
  EXPECT_FALSE(same.Set(8));
  EXPECT_EQ(log, "7");
}

TEST_F(AsyncTest, CombinedTasksEndTogetherOrWithTheFirst) {
  auto run = [&]() -> Task<> {
    // The finished log reads in pieces: "0" at once, "a" after 0.1 and "b" after 0.2 seconds, then
    // "|". AnyOf returns the index of the winner, giving "y1" and then "z0", where even a delay of
    // 0 comes too late.
    co_await AllOf(LogAfter(0.2, "b"), LogAfter(0.1, "a"), Log("0"));
    log += "|";
    log += std::to_string(co_await AnyOf(LogAfter(0.2, "x"), LogAfter(0.1, "y")));
    log += std::to_string(co_await AnyOf(Log("z"), LogAfter(0, "never")));
    try {
      // The failure comes a frame later, but "c" is still written before "broken": AllOf lets the
      // other task finish before it passes the exception on.
      co_await AllOf(Fail("broken"), LogAfter(0.1, "c"));
    } catch (const std::runtime_error& error) {
      log += error.what();
    }
  };
  scope.Start(run());
  loop.Advance(1);
  EXPECT_EQ(log, "0ab|y1z0cbroken");
  EXPECT_TRUE(scope.IsIdle());
}

TEST_F(AsyncTest, ABranchThatCompletesAnotherRunsUntilItSuspends) {
  Completion<> closed;
  int guards = 0;
  auto close = [&](const std::string& callersText) -> Task<> {
    Guard guard{guards};
    co_await loop.NextFrame();
    // Resumes the second branch inside this call, which decides AnyOf while this branch is still
    // running. Its frame, and the caller's text it refers to, must last until it suspends. So the
    // next line still logs "alive" and 0 guards, and only the wait after it is cut off.
    closed.Set();
    log += callersText + std::to_string(guards);
    co_await LogAfter(0.1, "never");
  };
  auto wait = [&](std::string text) -> Task<> {
    co_await closed.Wait();
    log += text;
  };
  auto run = [&]() -> Task<> {
    const std::string text = "alive";
    // The third branch waits for the same completion but is dropped once the second has won, so it
    // writes nothing.
    const std::size_t winner = co_await AnyOf(close(text), wait("won "), wait("never"));
    log += " winner" + std::to_string(winner) + " guards" + std::to_string(guards);
  };
  scope.Start(run());
  loop.Advance(1);
  EXPECT_EQ(log, "won alive0 winner1 guards1");
  EXPECT_TRUE(scope.IsIdle());
}

TEST_F(AsyncTest, ATaskThatCancelsItsOwnScopeRunsUntilItSuspends) {
  int guards = 0;
  auto cancel = [&]() -> Task<> {
    co_await loop.NextFrame();
    scope.Cancel();
    // Must log 0: the cancelled task is still running, so its frame can't be destroyed under it
    // yet.
    log += std::to_string(guards);
  };
  // The same cancellation directly and from within a combined task. The second round also shows
  // that a cancelled scope can be started again.
  const std::function<Task<>()> ways[] = {cancel, [&] { return AllOf(cancel(), Log("")); }};
  for (const auto& way : ways) {
    guards = 0;
    log.clear();
    auto run = [&]() -> Task<> {
      Guard guard{guards};
      co_await way();
      co_await LogAfter(0.1, "never");
    };
    scope.Start(run());
    loop.RunFrame(Loop::FrameTime);
    EXPECT_EQ(guards, 1);
    loop.Advance(1);
    EXPECT_EQ(log, "0");
  }
}

TEST_F(AsyncTest, AMovementMayStartItsSuccessor) {
  Movement movement;
  std::function<Task<>(int)> step = [&](int number) -> Task<> {
    co_await loop.NextFrame();
    // The new step replaces the one that is running, which still logs its number and is dropped at
    // its next wait. Hence "123" but a single " end", from the last step.
    if (number < 3) movement.Start(step(number + 1));
    log += std::to_string(number);
    co_await LogAfter(0.1, " end");
  };
  movement.Start(step(1));
  loop.Advance(1);
  EXPECT_EQ(log, "123 end");
}

TEST_F(AsyncTest, AStopTokenEndsOneOperation) {
  std::stop_source stop;
  auto run = [&]() -> Task<> {
    try {
      co_await WithStop(stop.get_token(), LogAfter(1, "never"));
    } catch (const Cancelled&) {
      log += "cancelled";
    }
  };
  scope.Start(run());
  loop.Advance(0.5);
  // The waiting coroutine gets a Cancelled exception and goes on from its handler, whereas a
  // cancelled scope would end it altogether.
  stop.request_stop();
  loop.Advance(1);
  EXPECT_EQ(log, "cancelled");
}

TEST_F(AsyncTest, AFailureNobodyWaitsForIsWritten) {
  std::string written;
  const auto connection = Console::Written().Subscribe([&](const ConsoleLine& line) { written = line.text; });
  scope.Start(Fail("disk full"));
  loop.Advance(0.1);
  EXPECT_THAT(written, testing::HasSubstr("disk full"));
}

TEST_F(AsyncTest, AFrameRunsItsPhasesInOrder) {
  std::vector<Connection> connections;
  for (const auto& [phase, name] :
       {std::pair{Phase::EarlyUpdate, "E"}, {Phase::Update, "U"}, {Phase::LateUpdate, "L"}}) {
    connections.push_back(loop.During(phase).Subscribe([&, name] { log += name; }));
    // The lambda is a temporary that is gone before its coroutine ends, so captures would dangle.
    // What it needs is passed as parameters, which are kept in the frame.
    scope.Start([](AsyncTest& test, Phase ending, std::string text) -> Task<> {
      co_await test.loop.EndOf(ending);
      test.log += text;
    }(*this, phase, name + std::string("' ")));
  }
  scope.Start([](AsyncTest& test) -> Task<> {
    co_await test.loop.NextFrame();
    test.log += "next ";
  }(*this));
  loop.RunFrame(Loop::FrameTime);
  // In each phase the subscribers run before the tasks waiting for its end, and NextFrame resumes
  // between the early update and the update.
  EXPECT_EQ(log, "EE' next UU' LL' ");
}

TEST_F(AsyncTest, TheClocksFollowTheirOwnTime) {
  loop.SetTimeScale(0.5);
  scope.Start(LogAfter(1, "game"));
  scope.Start([](AsyncTest& test) -> Task<> {
    co_await test.loop.RealTime().Delay(1);
    test.log += "real ";
  }(*this));
  // At half speed, 1.9 seconds are only 0.95 of game time; the next 0.2 bring it to 1.05 and past
  // the delay.
  loop.Advance(1.9);
  EXPECT_EQ(log, "real ");
  loop.Advance(0.2);
  EXPECT_EQ(log, "real game");
}

TEST_F(AsyncTest, OnlyTheGameSleepsWithTheDevice) {
  loop.SetWallTimeSource([] { return 86'400.0; });
  loop.RunFrame(3600);
  // A single frame of an hour moves the game by no more than 0.1 seconds, while real time counts
  // it in full and wall time follows its source.
  EXPECT_EQ(loop.GameTime().Now(), 0.1);
  EXPECT_EQ(loop.RealTime().Now(), 3600);
  EXPECT_EQ(loop.WallTime().Now(), 86'400);
}

TEST_F(AsyncTest, WorkersBringTheirResultBackIntoTheLoop) {
  auto run = [&]() -> Task<> {
    log = co_await loop.OnWorker([] { return std::string("done"); });
    try {
      // An exception thrown on the worker is carried over and raised at the co_await.
      co_await loop.OnWorker([] { throw std::runtime_error(" and failed"); });
    } catch (const std::runtime_error& error) {
      log += error.what();
    }
  };
  // The worker finishes in its own time, so frames are run until the scope is idle instead of for
  // a fixed number of seconds.
  scope.Start(run());
  while (!scope.IsIdle()) loop.RunFrame(Loop::FrameTime);
  EXPECT_EQ(log, "done and failed");
}

}  // namespace
}  // namespace Engine
