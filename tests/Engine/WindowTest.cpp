#include <SDL.h>
#include <chrono>
#include <cstdlib>
#include <filesystem>
#include <gtest/gtest.h>
#include <thread>

#include "Engine/Window/Window.h"
#include "Support/Stage.h"
#include "Support/VirtualDisplay.h"

namespace Engine {
namespace {

TEST(WindowTest, DoesNotOpenWhereNobodySeesIt) {
  if (std::filesystem::exists("/dev/dri")) GTEST_SKIP() << "SDL can draw on this machine's console.";
  for (const char* name : {"DISPLAY", "WAYLAND_DISPLAY", "XDG_RUNTIME_DIR", "SDL_VIDEODRIVER"})
    unsetenv(name);
  EXPECT_THROW(Window("Tilvane", 450, 975), std::runtime_error);
}

using namespace std::chrono_literals;

// Runs a window in real time, with one touchable plate that fills it.
class RunningWindowTest : public testing::Test, ILifecycle {
 protected:
  // Calls the script on another thread, as the system would, and closes the window afterwards.
  void Run(const std::function<void()>& script) {
    const std::jthread system([&] {
      script();
      Send({.type = SDL_QUIT});
    });
    window.Run(loop, stage.scene, *this);
  }

  static void Send(SDL_Event event) { SDL_PushEvent(&event); }
  static void Send(SDL_WindowEventID id) {
    Send({.window = {.type = SDL_WINDOWEVENT, .event = static_cast<Uint8>(id)}});
  }

  Task<> OnFocus(bool) override { co_return; }
  Task<> OnPause(bool isPaused) override {
    pauses.push_back(isPaused);
    gameTimeAtPauses.push_back(loop.GameTime().Now());
    co_return;
  }

  VirtualDisplay display;
  Window window{"Tilvane", 108, 234};
  Stage stage{R"(<Plate fill="both" face="#FFFFFF" touch="yes"/>)"};
  Loop& loop = stage.loop;
  SceneObject& plate = stage.Create();
  int frames = 0;
  Connection counting = loop.During(Phase::EarlyUpdate).Subscribe([this] { ++frames; });
  std::vector<bool> pauses;
  std::vector<double> gameTimeAtPauses;
  TaskScope work;
};

TEST_F(RunningWindowTest, SleepsUntilATouchAndAnswersItInTheFirstFrame) {
  int framesBefore = 0;
  double touchTime = 0, answerDelta = 0;
  const auto answer = [&]() -> Task<> {
    touchTime = loop.GameTime().Now();
    co_await loop.NextFrame();
    answerDelta = loop.GameTime().Now() - touchTime;
  };
  // A frame between the sleep and the touch would have moved the clock up to the touch.
  double lastFrameTime = 0, frameTimeBeforeTouch = 0;
  const Connection timing =
      loop.During(Phase::Update).Subscribe([&] { lastFrameTime = loop.GameTime().Now(); });
  const Connection pressed = plate.Find<TouchArea>()->Pressed.Subscribe([&](const Touch&) {
    framesBefore = frames;
    frameTimeBeforeTouch = lastFrameTime;
    work.Start(answer());
  });
  // Keeps the frame of the next whole second away from the touch.
  std::this_thread::sleep_until(std::chrono::ceil<std::chrono::seconds>(std::chrono::system_clock::now()));
  Run([] {
    std::this_thread::sleep_for(600ms);
    Send({.button = {.type = SDL_MOUSEBUTTONDOWN, .button = SDL_BUTTON_LEFT, .x = 50, .y = 50}});
    std::this_thread::sleep_for(100ms);
  });
  EXPECT_LT(framesBefore, 10);
  EXPECT_GT(touchTime, 0.35);  // less than the 600 ms: on a busy machine the window starts late
  EXPECT_GT(touchTime, frameTimeBeforeTouch);
  EXPECT_GE(answerDelta, Loop::FrameTime * 0.99);
}

TEST_F(RunningWindowTest, AWorkerEndsTheSleep) {
  const auto jobs = [&]() -> Task<> {
    for (int job = 0; job < 4; ++job) co_await loop.OnWorker([] { std::this_thread::sleep_for(80ms); });
  };
  work.Start(jobs());
  Run([] { std::this_thread::sleep_for(900ms); });
  EXPECT_TRUE(work.IsIdle());
}

TEST_F(RunningWindowTest, TheGameIsPausedWhileMinimised) {
  Run([] {
    Send(SDL_WINDOWEVENT_MINIMIZED);
    Send({.type = SDL_APP_WILLENTERBACKGROUND});  // a phone sends both
    std::this_thread::sleep_for(600ms);
    Send(SDL_WINDOWEVENT_RESTORED);
    Send({.type = SDL_APP_DIDENTERFOREGROUND});
  });
  ASSERT_EQ(pauses, (std::vector{true, false, true}));
  EXPECT_LT(gameTimeAtPauses[1] - gameTimeAtPauses[0], 0.25);
}

}  // namespace
}  // namespace Engine
