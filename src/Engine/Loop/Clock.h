#pragma once

#include "Engine/Async/Waiting.h"

namespace Engine {

// A clock in seconds that coroutines can wait on.
class Clock {
 public:
  explicit Clock(double now = 0) : _now(now) {}

  double Now() const { return _now; }

  // Moves the clock and resumes whoever is due, the earliest first. False when nobody was.
  bool AdvanceTo(double now);

  // Only moves the clock; whoever is due is resumed by the next AdvanceTo.
  void SkipTo(double now) { _now = now; }

  // Seconds until the first waiter is due; infinity when nobody waits.
  double TimeToNext();

  auto Until(double time) {
    struct Awaiter : Sleeper {
      Awaiter(Clock& clock, double due) : Sleeper(due), _clock(clock) {}
      bool await_ready() const { return due <= _clock._now; }
      void await_suspend(std::coroutine_handle<> continuation) { _clock.Add(*this, continuation); }
      void await_resume() const {}
      Clock& _clock;
    };
    return Awaiter(*this, time);
  }

  // co_await clock.Delay(0.5); a delay of zero or less does not wait.
  auto Delay(double seconds) { return Until(_now + seconds); }

 private:
  struct Sleeper : Waiter {
    explicit Sleeper(double time) : due(time) {}
    double due;
  };

  void Add(Sleeper& sleeper, std::coroutine_handle<> continuation);

  double _now;
  WaitList _sleepers;  // the earliest first
};

}  // namespace Engine
