#pragma once

#include "Engine/Core/Signal.h"

namespace Tilvane {

// A level's stopwatch: for play time, tutorial time or a time limit.
class ITimer {
 public:
  virtual ~ITimer() = default;

  virtual float TimeLeft() const = 0;  // the seconds counted so far
  virtual void ActivateTimer() = 0;
  virtual void ActivateTimer(float startTime) = 0;
  virtual void DeactivateTimer() = 0;

  Engine::Signal<float> TimeEvent;   // every frame while it runs
  Engine::Signal<> SaveTimersEvent;  // every five seconds
};

class Timer : public ITimer {
 public:
  static constexpr float TimeToSave = 5;

  float TimeLeft() const override { return _time; }
  void ActivateTimer() override { _isActive = true; }
  void ActivateTimer(float startTime) override {
    _time = startTime;
    _isActive = true;
  }
  void DeactivateTimer() override { _isActive = false; }

  void Update(float frameTime) {
    if (!_isActive) return;
    _time += frameTime;
    TimeEvent(_time);
    if (!_isActive) return;
    _timeToSave += frameTime;
    if (_timeToSave <= TimeToSave) return;
    _timeToSave = 0;
    SaveTimersEvent();
  }

 private:
  float _time = 0;
  float _timeToSave = 0;
  bool _isActive = false;
};

}  // namespace Tilvane
