/*
 * Checks that pause and focus changes reach their listeners one after another, and that sessions
 * are counted from them. The listeners write to a shared log, so its text shows the order of calls
 * and which ones finished. Time stands still until a test advances the loop.
 */
#include <gtest/gtest.h>

#include "Engine/Async/TaskScope.h"
#include "Modules/AppEvents/ApplicationEvents.h"
#include "Modules/Sessions/SessionService.h"

namespace Velmora {
namespace {

using Engine::Task;

class Listener : public IApplicationEventsListener {
 public:
  Listener(std::string& log, std::string name, std::function<Task<>()> answer = {})
      : _log(log), _name(std::move(name)), _answer(std::move(answer)) {}

  // The name is logged before the wait and the dot after it. A name without a dot is a call that
  // is still waiting, has failed or was abandoned.
  Task<> OnPause(bool isPause) override {
    _log += _name;
    if (_answer) co_await _answer();
    _log += ".";
  }

 private:
  std::string& _log;
  std::string _name;
  std::function<Task<>()> _answer;
};

class ApplicationEventsTest : public testing::Test {
 protected:
  Engine::Loop loop;
  ApplicationEventsInvoker events{loop};
  std::string log;
  Engine::TaskScope scope;
};

TEST_F(ApplicationEventsTest, ListenersAreAwaitedInTheOrderOfPriority) {
  Listener a(log, "a", [&]() -> Task<> { co_await loop.RealTime().Delay(1); });
  // The unreachable co_return makes the lambda a coroutine, so the exception is thrown inside the
  // awaited task.
  Listener b(log, "b", []() -> Task<> {
    throw std::runtime_error("b fails");
    co_return;
  });
  Listener c(log, "c");
  const auto low = events.AddListener(c, ListenerPriorityLevel::Low);
  const auto normal = events.AddListener(b, ListenerPriorityLevel::Normal);
  const auto high = events.AddListener(a, ListenerPriorityLevel::High);
  const auto twice = events.AddListener(c, ListenerPriorityLevel::High);
  scope.Start(events.InvokePause(true));
  EXPECT_EQ(log, "a");
  loop.Advance(1.1);
  // After a's second has passed, c answers as the later High listener, b fails without a dot, and
  // c is called again for its Low entry. A failure does not stop the rest.
  EXPECT_EQ(log, "a.c.bc.");
  EXPECT_TRUE(scope.IsIdle());
}

TEST_F(ApplicationEventsTest, ListenersMayGoWhileTheyAreCalled) {
  Engine::Connection first, second;
  auto waiting = std::make_unique<Listener>(log, "w", [&]() -> Task<> { co_await loop.RealTime().Delay(1); });
  Listener leaving(log, "l", [&]() -> Task<> {
    first.Disconnect();
    co_return;
  });
  first = events.AddListener(leaving, ListenerPriorityLevel::High);
  second = events.AddListener(*waiting, ListenerPriorityLevel::Normal);
  scope.Start(events.InvokePause(true));
  EXPECT_EQ(log, "l.w");
  // The listener goes while its call is suspended. It is handed to the loop instead of being
  // deleted here, and the missing dot shows that the call never resumes.
  second.Disconnect();
  loop.Retire(std::move(waiting));
  loop.Advance(2);
  EXPECT_EQ(log, "l.w");
  EXPECT_TRUE(scope.IsIdle());
}

TEST_F(ApplicationEventsTest, SessionsAreCounted) {
  Engine::Preferences preferences;
  preferences.Set("SessionCountKey", 5);
  loop.WallTime().AdvanceTo(1000);
  SessionService sessions(events, preferences, loop);
  sessions.Initialize();
  EXPECT_EQ(sessions.SessionNumber(), 1);
  EXPECT_EQ(preferences.Get<int>("SessionsNumberKey"), 1);
  // The current session is one more than the stored count, which stays at 5 until the session
  // ends.
  EXPECT_EQ(sessions.FocusSessionsNumber(), 6);
  EXPECT_EQ(preferences.Get<int>("SessionCountKey"), 5);

  loop.WallTime().AdvanceTo(1060);
  scope.Start(events.InvokeFocus(false));
  scope.Start(events.InvokePause(true));
  // Losing focus and pausing together end one session, so 6 is stored and not 7. Coming back
  // likewise starts just one, the seventh.
  EXPECT_EQ(preferences.Get<int>("SessionCountKey"), 6);
  scope.Start(events.InvokePause(false));
  scope.Start(events.InvokeFocus(true));
  EXPECT_EQ(sessions.FocusSessionsNumber(), 7);
  EXPECT_EQ(sessions.FocusSessionStartTime(), 1060);
}

}  // namespace
}  // namespace Velmora
