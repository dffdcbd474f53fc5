/*
 * Counts a picture level's time down by the seconds passed to Advance and shows them on a label.
 * SetState is where the state changes and the child objects are switched to match it; SetTimeLeft
 * is where the time changes and is reported through TimeEvent. A freeze runs on a counter of its
 * own, so the time left stands still meanwhile and goes on from the same value afterwards.
 */
#include "Features/Modes/PictureLevels/PictureLevelTimer.h"

#include <algorithm>
#include <cmath>

#include "Engine/Motion/Motion.h"
#include "Engine/Scene/Scene.h"
#include "Engine/Widgets/Label.h"
#include "Engine/Widgets/Ring.h"

namespace Tilvane {

namespace {

// The label drops fractions, so 10.9 seconds read as 00:10: blinking begins as the label reaches
// 10.
constexpr float BlinkBelow = 11, BlinkDuration = 0.5f;
constexpr float FreezeFrameTime = 0.1f;  // often enough for the slowly emptying ring

// A long frame must not reach 0 or less: as a saved time, that would resume without a limit.
constexpr float LeastTimeLeft = 0.01f;

constexpr Engine::Color AlarmTextColor{1, 0.42f, 0.36f, 1};

}  // namespace

void PictureLevelTimer::Awake() { _textColor = Object().Get<Engine::Label>("timeText").GetColor(); }

void PictureLevelTimer::ActivateTimer(float startTime) {
  // The time is reported before the save event, so a listener that stores it in TimeEvent saves
  // the new value. Every negative start becomes InfiniteTime: -5 is stored as -1.
  SetTimeLeft(startTime < 0 ? InfiniteTime : startTime);
  SaveTimersEvent();
  SetState(startTime < 0 ? TimerState::Infinite : startTime > 0 ? TimerState::Active : TimerState::Disabled);
}

void PictureLevelTimer::PendingTimer() {
  if (_timerState == TimerState::Active) SetState(TimerState::Pending);
}

void PictureLevelTimer::ActivateAfterPendingTimer() {
  if (_timerState == TimerState::Pending) SetState(TimerState::Active);
}

void PictureLevelTimer::FreezeTime(float coolDownTime) {
  // Both start equal, which makes the ring full. The state before the freeze is not remembered;
  // Thaw goes back to Active.
  _timeLeftFreeze = _coolDownTime = coolDownTime;
  Object().Get<Engine::Ring>("freezeTimeImage").SetFill(1);
  SetState(TimerState::Freeze);
}

void PictureLevelTimer::SetState(TimerState state) {
  _timerState = state;
  Object().SetActive(state != TimerState::Disabled);
  Object().Get("freezeState").SetActive(state == TimerState::Freeze);
  Object().Get("stopwatch").SetActive(state != TimerState::Freeze);
  Object().Get("infiniteTime").SetActive(state == TimerState::Infinite);
  auto& text = Object().Get<Engine::Label>("timeText");
  text.Object().SetActive(state != TimerState::Infinite);
  // A cancelled blink can stop between its two colors, so the label's own color is put back. If
  // the countdown goes on with little time left, CountDown starts the blink again.
  _blink.Cancel();
  text.SetColor(_textColor);
}

void PictureLevelTimer::SetTimeLeft(float seconds) {
  _timeLeft = seconds;
  TimeEvent(seconds);
  // The clamp shows an unlimited time of -1 as 0 and keeps large values within what an int can
  // hold. 125.7 becomes 125 and reads 02:05.
  const int whole = static_cast<int>(std::clamp(seconds, 0.0f, 1e9f));
  Object().Get<Engine::Label>("timeText").SetText(Engine::Fill("{0:00}:{1:00}", whole / 60 % 60, whole % 60));
}

void PictureLevelTimer::Advance(float seconds) {
  if (_timerState == TimerState::Active) {
    CountDown(seconds);
  } else if (_timerState == TimerState::Freeze) {
    Thaw(seconds);
  }
}

void PictureLevelTimer::CountDown(float seconds) {
  SetTimeLeft(std::max(_timeLeft - seconds, LeastTimeLeft));
  // Below one second the label already reads 00:00, so the time ends here. With 3.2 left, a step
  // of 5 gives 0.01, which is saved; resumed from that, the next step ends the time again.
  if (_timeLeft < 1) {
    SetState(TimerState::Stopped);
    SaveTimersEvent();
    EndTimeEvent();
    return;
  }
  // This runs on each step, so without the idle check the blink would start over every time.
  if (_timeLeft < BlinkBelow && _blink.IsIdle()) _blink.Start(Blink());
  GetScene().GetLoop().RequestFrame(std::fmod(_timeLeft, 1.0f));  // for the next second shown
}

void PictureLevelTimer::Thaw(float seconds) {
  _timeLeftFreeze -= seconds;
  // The last second is cut off: a freeze of 10 ends after a little more than 9. The state changes
  // before the event, so listeners find IsEnabled true.
  if (_timeLeftFreeze < 1) {
    SetState(TimerState::Active);
    UnFreezeTimerEvent();
    return;
  }
  Object().Get<Engine::Ring>("freezeTimeImage").SetFill(_timeLeftFreeze / _coolDownTime);
  GetScene().GetLoop().RequestFrame(FreezeFrameTime);
}

Engine::Task<> PictureLevelTimer::Blink() {
  auto& text = Object().Get<Engine::Label>("timeText");
  // Has no end of its own; SetState cancels it. The swap makes each fade start from the color in
  // which the last one ended.
  for (Engine::Color from = _textColor, to = AlarmTextColor;; std::swap(from, to)) {
    co_await Engine::Animate(Object(), BlinkDuration, Engine::Eases::InOutSine,
                             [&](float part) { text.SetColor(Mix(from, to, part)); });
  }
}

}  // namespace Tilvane
