#pragma once

#include <array>
#include <concepts>
#include <functional>
#include <memory>
#include <optional>

#include "Engine/Async/Task.h"
#include "Engine/Async/Waiting.h"
#include "Engine/Core/Signal.h"
#include "Engine/Loop/Clock.h"

namespace Engine {

enum class Phase { EarlyUpdate, Update, LateUpdate, EndOfFrame };

// The frame loop. Each frame runs early update (input, network), update (coroutines that wait for a time, a
// condition or the next frame, then scene objects), late update (layout, drawing) and the end of the frame
// (retired objects are destroyed). It owns no window: a window calls RunFrame, tests call Advance.
class Loop {
 public:
  static constexpr double FrameTime = 1.0 / 60;

  explicit Loop(double wallTime = 0);
  ~Loop();

  // Runs one frame of the given length in real seconds. Game time advances by at most 0.1 s, so the game
  // doesn't jump after a hitch or a suspension.
  void RunFrame(double seconds);

  // Runs frames of 1/60 s, and a shorter one for the remainder.
  void Advance(double seconds);

  Clock& GameTime() { return _gameTime; }  // scaled, and stands still while the game is paused
  Clock& RealTime() { return _realTime; }  // since the start of the application
  Clock& WallTime() { return _wallTime; }  // seconds since 1970 in UTC; may jump

  // Without a source, wall time advances with real time. The device's clock also runs while the device
  // sleeps, and the user can change it.
  void SetWallTimeSource(std::function<double()> source) { _wallTimeSource = std::move(source); }
  static double DeviceTime();

  double TimeScale() const { return _timeScale; }
  void SetTimeScale(double scale) { _timeScale = scale; }

  // The scaled length of this frame. Reading it requests the next frame, since a sum of frame lengths would
  // miss the time slept. What runs for long compares readings of GameTime() instead.
  double DeltaTime() {
    RequestFrame();
    return _deltaTime;
  }

  // How long the loop may sleep after this frame, in real seconds: until a clock has somebody to resume, and
  // at most until the next whole second of wall time. Zero while anything is going on.
  double IdleTime();

  // Moves the clocks by the time slept and resumes nobody, so what the next frame starts begins at its start.
  void SkipIdleTime(double seconds);

  // Limits the sleep after this frame, for code that polls: 0 keeps the full frame rate.
  void RequestFrame(double withinSeconds = 0);

  // Ends the sleep. The only function that any thread may call; a worker calls it when its job is done.
  void Wake();

  // How Wake reaches whoever sleeps between frames. It is called on the waking thread.
  void SetWakeHandler(std::function<void()> handler);

  // Raised in every frame during the phase, before the coroutines that wait for its end resume.
  Signal<>& During(Phase phase) { return Of(phase).during; }

  // co_await loop.NextFrame(): resumes in the update phase of the next frame.
  auto NextFrame() { return _nextFrame.Wait(); }

  // co_await loop.EndOf(Phase::Update): resumes when that phase next ends, possibly in this frame.
  auto EndOf(Phase phase) { return Of(phase).atEnd.Wait(); }

  // The phase that has ended last; none before the first frame.
  std::optional<Phase> EndedPhase() const { return _endedPhase; }

  // co_await loop.Until([&] { return _isReady; }): tested now, then in the update phase of every frame,
  // and ten times a second while the loop is idle.
  template <std::predicate Condition>
  auto Until(Condition condition) {
    struct Awaiter final : Watcher {
      Awaiter(Loop& loop, Condition test) : _loop(loop), _test(std::move(test)) {}
      bool IsMet() override { return _test(); }
      bool await_ready() { return _test(); }
      void await_suspend(std::coroutine_handle<> continuation) { _loop._watchers.Add(*this, continuation); }
      void await_resume() const {}
      Loop& _loop;
      Condition _test;
    };
    return Awaiter(*this, std::move(condition));
  }

  // Runs the function on a worker thread and resumes with its result in the update phase. The function must
  // own its data: it runs to its end even when the waiting task is destroyed.
  template <class Function>
  Task<std::invoke_result_t<Function>> OnWorker(Function function);

  // Keeps an object alive until the frame ends, so that it is not destroyed inside one of its own calls.
  void Retire(std::shared_ptr<void> retired) { _retired.push_back(std::move(retired)); }
  void DestroyRetired();

 private:
  struct Watcher : Waiter {
    virtual bool IsMet() = 0;

   protected:
    ~Watcher() = default;
  };
  struct PhaseEvents {
    Signal<> during;
    WaitList atEnd;
  };
  class Workers;

  PhaseEvents& Of(Phase phase) { return _phases[static_cast<std::size_t>(phase)]; }
  double WallTimeAfter(double seconds) const;
  void Run(Phase phase);
  void ResumeWatchers();
  void StartOnWorker(std::function<void()> job, std::function<void()> finished);

  Clock _gameTime, _realTime, _wallTime;
  std::function<double()> _wallTimeSource;
  double _timeScale = 1;
  double _deltaTime = 0;
  double _requestedIdleTime = 0;
  std::array<PhaseEvents, 4> _phases;
  std::optional<Phase> _endedPhase;
  WaitList _nextFrame;
  WaitList _watchers;
  std::vector<std::shared_ptr<void>> _retired;
  std::unique_ptr<Workers> _workers;
};

}  // namespace Engine

#include "Engine/Loop/Worker.inl"
