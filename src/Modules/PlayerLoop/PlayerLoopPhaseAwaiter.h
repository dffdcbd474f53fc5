#pragma once

#include "Engine/Loop/Loop.h"
#include "Modules/Di/InstanceContainer.h"

namespace Velmora {

// Waits for the end of a frame phase where nobody has handed over the loop.
class PlayerLoopPhaseAwaiter {
 public:
  // The loop that counts until the handle goes. Without one nothing waits.
  static Disposable Install(Engine::Loop& loop) { return _loop.Attach(loop); }

  // Goes on at once when this very phase is the one that has ended last.
  static Engine::Task<> Yield(Engine::Phase phase);

 private:
  static inline InstanceContainer<Engine::Loop> _loop;
};

}  // namespace Velmora
