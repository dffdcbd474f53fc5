/*
 * Checks that coming back after too long an absence asks for the main menu and forces a content
 * update. The fixture wires a real controller to an event invoker, a notifier and a loop whose
 * wall clock can be skipped forward, so no test really waits. SetAway sends both focus and pause
 * events, and the tests count the resulting menu requests.
 */
#include <gtest/gtest.h>

#include "Features/Shell/Timeout/TimeoutController.h"
#include "Support/FixedConfigs.h"

namespace Tilvane {
namespace {

struct CountingContent : IContentProvider {
  Engine::Task<> Initialize() override { co_return; }
  Engine::Task<> RequestContentUpdateAsync(bool, bool) override { co_return; }
  void RequestContentUpdate(bool) override {}
  void ForceContentUpdate() override { ++updates; }
  bool IsAllRemoteLoaded() const override { return true; }

  int updates = 0;
};

class TimeoutControllerTest : public testing::Test {
 protected:
  TimeoutControllerTest() {
    configs->application.timeout = 600;
    timeout.Enable();
    // Enabling twice must not subscribe twice, or one long absence could be counted as two.
    timeout.Enable();
  }

  void SetAway(bool isAway) {
    work.Start(events.InvokeFocus(!isAway));
    work.Start(events.InvokePause(isAway));
  }
  void StayAway(double seconds) {
    SetAway(true);
    loop.WallTime().SkipTo(loop.WallTime().Now() + seconds);
    SetAway(false);
  }

  Engine::Loop loop;
  FixedConfigs configs;
  const ApplicationDataConfigProvider application{configs};
  Velmora::ApplicationEventsInvoker events{loop};
  ChangeRootStateNotifier notifier{loop};
  CountingContent content;
  TimeoutController timeout{notifier, application, events, content, loop};
  int menus = 0;
  Engine::Connection requested = notifier.RequestMainMenu.Subscribe([this] { ++menus; });
  Engine::TaskScope work;
};

TEST_F(TimeoutControllerTest, OnlyAnAbsenceAboveTheLimitLeadsToTheMenu) {
  StayAway(599);
  // Two absences of 599 s exceed the limit of 600 together but not singly, so time away must not
  // add up.
  StayAway(599);
  EXPECT_EQ(menus, 0);
  StayAway(601);
  EXPECT_EQ(menus, 1);
  EXPECT_EQ(content.updates, 1);

  // A limit of zero switches the timeout off, and the change takes effect on the enabled
  // controller.
  configs->application.timeout = 0;
  StayAway(601);
  EXPECT_EQ(menus, 1);
}

TEST_F(TimeoutControllerTest, AReturnWithoutARecordedDepartureIsIgnored) {
  loop.WallTime().SkipTo(loop.WallTime().Now() + 601);
  SetAway(false);

  timeout.Disable();
  // The departure happens while the controller is disabled, so it has no start time to measure
  // from when it is enabled again before the return.
  SetAway(true);
  loop.WallTime().SkipTo(loop.WallTime().Now() + 601);
  timeout.Enable();
  SetAway(false);
  EXPECT_EQ(menus, 0);
}

}  // namespace
}  // namespace Tilvane
