/*
 * Animates by coroutines that call a function once per frame, with progress measured in game time.
 * AnimateWhile is the loop they share; for a scene object it ends early, without a last step, once
 * the object is gone. The property functions feed it a mix from the current value to the target,
 * Punch and Shake a fading oscillation around the value at rest.
 */
#include "Engine/Motion/Motion.h"

#include <cmath>
#include <numbers>

#include "Engine/Scene/Scene.h"

namespace Engine {

namespace {

template <class Condition>
Task<> AnimateWhile(Condition isWanted, Loop& loop, float seconds, Ease ease,
                    std::function<void(float)> apply) {
  const double start = loop.GameTime().Now();
  // Tested after each wait and before apply, which may refer to an object destroyed in between.
  while (isWanted()) {
    // Without a duration the end value is applied at once and nothing waits. Otherwise the first
    // call is at part 0: half a second at 60 frames per second makes 31 calls.
    const double part = seconds > 0 ? (loop.GameTime().Now() - start) / seconds : 1;
    // A tolerance for rounding, or an animation of a whole number of frames would take one more.
    const bool isOver = part > 1 - 1e-6;
    apply(isOver ? ease(1) : ease(static_cast<float>(part)));
    if (isOver) co_return;
    co_await loop.NextFrame();
  }
}

}  // namespace

Task<> Animate(SceneObject& object, float seconds, Ease ease, std::function<void(float)> apply) {
  // Holds the object weakly, so an animation doesn't keep it alive.
  return AnimateWhile([alive = object.Weak()] { return !alive.expired(); }, object.GetScene().GetLoop(),
                      seconds, std::move(ease), std::move(apply));
}

Task<> Animate(Loop& loop, float seconds, Ease ease, std::function<void(float)> apply) {
  return AnimateWhile([] { return true; }, loop, seconds, std::move(ease), std::move(apply));
}

Task<> Pause(SceneObject& object, float seconds) {
  co_await object.GetScene().GetLoop().GameTime().Delay(seconds);
}

namespace {

// Animates a property from its current value to the target.
template <class Value, class Set>
Task<> Change(SceneObject& object, Value from, Value to, float seconds, Ease ease, Set set) {
  // Captures copies, because Change returns before the animation ends. At 1 the target itself is
  // set, free of rounding in Mix.
  return Animate(object, seconds, std::move(ease),
                 [=](float part) { set(part == 1 ? to : Mix(from, to, part)); });
}

}  // namespace

Task<> FadeTo(SceneObject& object, float alpha, float seconds, Ease ease) {
  co_await Change(object, object.GetGroup().alpha, alpha, seconds, ease,
                  [&](float now) { object.SetAlpha(now); });
}
Task<> MoveTo(SceneObject& object, Vec2 position, float seconds, Ease ease) {
  co_await Change(object, object.Place().position, position, seconds, ease,
                  [&](Vec2 now) { object.SetPosition(now); });
}
Task<> MoveOnCanvasTo(SceneObject& object, Vec2 position, float seconds, Ease ease) {
  co_await Change(object, object.CanvasPosition(), position, seconds, ease,
                  [&](Vec2 now) { object.SetCanvasPosition(now); });
}
Task<> ResizeTo(SceneObject& object, Vec2 size, float seconds, Ease ease) {
  co_await Change(object, object.Place().size, size, seconds, ease, [&](Vec2 now) { object.SetSize(now); });
}
Task<> ScaleTo(SceneObject& object, float scale, float seconds, Ease ease) {
  co_await Change(object, object.Place().scale, Vec2{scale, scale}, seconds, ease,
                  [&](Vec2 now) { object.SetScale(now); });
}

namespace {

// Each swing is half a sine wave, and the amplitude falls to 0 at the end. With 4 swings the value
// at 0.125 is 1 * 0.875.
float Swing(float part, int swings) {
  return std::sin(part * static_cast<float>(swings) * std::numbers::pi_v<float>) * (1 - part);
}

}  // namespace

Task<> Punch(SceneObject& object, float part, float seconds, int swings) {
  const Vec2 rest = object.Place().scale;
  // Awaited rather than returned: the lambda refers to rest, part and swings, which live in this
  // coroutine. Each step starts from rest, so changes don't accumulate.
  co_await Animate(object, seconds, Eases::Linear,
                   [&](float time) { object.SetScale(rest * (1 + part * Swing(time, swings))); });
}

Task<> Shake(SceneObject& object, float degrees, float seconds, int swings) {
  const float rest = object.Place().turn;
  co_await Animate(object, seconds, Eases::Linear,
                   [&](float time) { object.SetTurn(rest + degrees * Swing(time, swings)); });
}

}  // namespace Engine
