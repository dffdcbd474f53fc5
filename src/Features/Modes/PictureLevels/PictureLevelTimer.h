#pragma once

#include "Engine/Async/TaskScope.h"
#include "Engine/Scene/SceneObject.h"
#include "Features/Puzzle/Boosters/BoosterController.h"

namespace Tilvane {

// The countdown of a picture level. It has no clock of its own: it stands still while Advance is not called.
class PictureLevelTimer : public Engine::Component, public IPictureLevelTimer {
 public:
  static constexpr float InfiniteTime = -1;

  // Zero hides the countdown, a negative time shows it as unlimited.
  void ActivateTimer(float startTime);

  // A pending countdown waits for the player's first move.
  void PendingTimer();
  void ActivateAfterPendingTimer();

  void Advance(float seconds);

  float TimeLeft() const { return _timeLeft; }
  bool IsEnabled() const override { return _timerState == TimerState::Active; }
  void FreezeTime(float coolDownTime) override;

  Engine::Signal<float> TimeEvent;  // the time left, on every change
  Engine::Signal<> SaveTimersEvent;
  Engine::Signal<> EndTimeEvent;
  Engine::Signal<> UnFreezeTimerEvent;

 private:
  enum class TimerState { Disabled, Active, Stopped, Freeze, Infinite, Pending };

  void Awake() override;
  void SetState(TimerState state);
  void SetTimeLeft(float seconds);
  void CountDown(float seconds);
  void Thaw(float seconds);
  Engine::Task<> Blink();

  TimerState _timerState = TimerState::Disabled;
  float _timeLeft = 0;
  float _timeLeftFreeze = 0, _coolDownTime = 0;
  Engine::Color _textColor;
  Engine::TaskScope _blink;
};

}  // namespace Tilvane
