#include <SDL.h>
#include <chrono>
#include <cstdlib>
#include <filesystem>
#include <future>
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
  // Calls the script on another thread, as the system would, and closes the window afterwards. The script
  // begins after the first frame, which can take seconds on a busy machine.
  void Run(const std::function<void()>& script) {
    std::promise<void> shown;
    const Connection showing = window.FirstFrameShown().Subscribe([&] { shown.set_value(); });
    const std::jthread system([&, firstFrame = shown.get_future()] {
      EXPECT_EQ(firstFrame.wait_for(60s), std::future_status::ready);
      script();
      Send({.type = SDL_QUIT});
    });
    window.Run(loop, stage.scene, *this);
  }

  static void Send(SDL_Event event) { SDL_PushEvent(&event); }
  static void Send(SDL_WindowEventID id) {
    Send({.window = {.type = SDL_WINDOWEVENT, .event = static_cast<Uint8>(id)}});
  }

  Task<> OnFocus(bool isFocused) override { co_return focuses.push_back(isFocused); }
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
  std::vector<bool> pauses, focuses;
  std::vector<double> gameTimeAtPauses;
  TaskScope work;
};

TEST_F(RunningWindowTest, SleepsUntilATouchAndAnswersItInTheFirstFrame) {
  int framesBefore = 0;
  double touchTime = 0, answerDelta = 0;
  std::promise<void> answered;
  const auto answer = [&]() -> Task<> {
    touchTime = loop.GameTime().Now();
    co_await loop.NextFrame();
    answerDelta = loop.GameTime().Now() - touchTime;
    answered.set_value();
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
  Run([&, hasAnswered = answered.get_future().share()] {
    // Away from the frames that come at whole seconds.
    const auto second = std::chrono::ceil<std::chrono::seconds>(std::chrono::system_clock::now());
    std::this_thread::sleep_until(second + 600ms);
    Send({.button = {.type = SDL_MOUSEBUTTONDOWN, .button = SDL_BUTTON_LEFT, .x = 50, .y = 50}});
    hasAnswered.wait_for(30s);
  });
  EXPECT_LT(framesBefore, 10);
  EXPECT_GT(touchTime, 0.35);  // less than the 600 ms: on a busy machine the window starts late
  EXPECT_GT(touchTime, frameTimeBeforeTouch);
  EXPECT_GE(answerDelta, Loop::FrameTime * 0.99);
}

TEST_F(RunningWindowTest, AWorkerEndsTheSleep) {
  // If only the frames at whole seconds took the results, the jobs would need twenty seconds instead of one.
  std::promise<void> done;
  const auto jobs = [&]() -> Task<> {
    for (int job = 0; job < 20; ++job) co_await loop.OnWorker([] { std::this_thread::sleep_for(60ms); });
    done.set_value();
  };
  work.Start(jobs());
  Run([isDone = done.get_future().share()] { isDone.wait_for(10s); });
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

TEST_F(RunningWindowTest, EachLossOfFocusIsReportedOnceAndClosingIsOne) {
  Run([] {
    for (const auto event :
         {SDL_WINDOWEVENT_FOCUS_LOST, SDL_WINDOWEVENT_FOCUS_LOST, SDL_WINDOWEVENT_FOCUS_GAINED})
      Send(event);
  });
  EXPECT_EQ(focuses, (std::vector{false, true, false}));
}

TEST_F(RunningWindowTest, TheSceneTakesTheSizeOfTheWindow) {
  stage.scene.SetSize({500, 500}, {{0, 0}, {500, 500}});
  Run([] { Send(SDL_WINDOWEVENT_SIZE_CHANGED); });
  EXPECT_EQ(stage.scene.Size(), window.Fit().size);
}

}  // namespace
}  // namespace Engine
