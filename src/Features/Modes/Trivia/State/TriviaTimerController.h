#pragma once

#include "Engine/Loop/Clock.h"
#include "Features/Modes/Trivia/World/TriviaLogicContext.h"

namespace Tilvane::Trivia {

// The time since the level started, popups included. It reads the clock, because a table at rest gets no
// frames.
class TriviaTimerController : public ITriviaTimerController {
 public:
  explicit TriviaTimerController(const Engine::Clock& clock) : _clock(clock) {}

  void ActivateTimer() { _start = _clock.Now(); }
  float ElapsedTime() const override { return static_cast<float>(_clock.Now() - _start); }

 private:
  const Engine::Clock& _clock;
  double _start = 0;
};

}  // namespace Tilvane::Trivia
