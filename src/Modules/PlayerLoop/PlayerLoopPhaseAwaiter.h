#pragma once

#include "Engine/Loop/Loop.h"
#include "Modules/Di/InstanceContainer.h"

namespace Velmora {

// Awaits the end of a frame phase from code that has no reference to the loop.
class PlayerLoopPhaseAwaiter {
 public:
  // Sets the loop for as long as the handle is kept. Without a loop, Yield returns at once.
  static Disposable Install(Engine::Loop& loop) { return _loop.Attach(loop); }

  // Returns at once when this phase is the one that ended last.
  static Engine::Task<> Yield(Engine::Phase phase);

 private:
  static inline InstanceContainer<Engine::Loop> _loop;
};

}  // namespace Velmora
