#pragma once

#include "Engine/Async/Task.h"
#include "Engine/Loop/Loop.h"
#include "Engine/Motion/Ease.h"
#include "Engine/Scene/SceneObject.h"

namespace Engine {

// Animations are tasks on game time: await them in turn for a sequence, or use AllOf to run several at once.
// Start them in the object's Work() so that they end with it. When awaited elsewhere, an animation ends
// early, without an error, if its object is destroyed.

// Calls apply with 0 to 1 once a frame; with 1 at the end.
Task<> Animate(SceneObject& object, float seconds, Ease ease, std::function<void(float)> apply);

// For values that belong to no scene object, such as a volume.
Task<> Animate(Loop& loop, float seconds, Ease ease, std::function<void(float)> apply);

// Waits on game time.
Task<> Pause(SceneObject& object, float seconds);

Task<> FadeTo(SceneObject& object, float alpha, float seconds, Ease ease = Eases::OutQuad);
Task<> MoveTo(SceneObject& object, Vec2 position, float seconds, Ease ease = Eases::OutQuad);
Task<> MoveOnCanvasTo(SceneObject& object, Vec2 position, float seconds, Ease ease = Eases::OutQuad);
Task<> ResizeTo(SceneObject& object, Vec2 size, float seconds, Ease ease = Eases::OutQuad);
Task<> ScaleTo(SceneObject& object, float scale, float seconds, Ease ease = Eases::OutQuad);

// Scales up by the given fraction and oscillates back.
Task<> Punch(SceneObject& object, float part, float seconds, int swings = 2);

// Rotates back and forth by up to `degrees`, with decreasing amplitude.
Task<> Shake(SceneObject& object, float degrees, float seconds, int swings = 5);

// One movement at a time: starting a new one ends the one before. A movement may start its own successor.
class Movement {
 public:
  void Start(Task<> movement) {
    _work.Cancel();
    _work.Start(std::move(movement));
  }
  void Stop() { _work.Cancel(); }

 private:
  TaskScope _work;
};

}  // namespace Engine
