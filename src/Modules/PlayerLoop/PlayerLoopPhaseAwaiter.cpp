#include "Modules/PlayerLoop/PlayerLoopPhaseAwaiter.h"

namespace Velmora {

Engine::Task<> PlayerLoopPhaseAwaiter::Yield(Engine::Phase phase) {
  Engine::Loop* const loop = _loop.Instance();
  if (loop && loop->EndedPhase() != phase) co_await loop->EndOf(phase);
}

}  // namespace Velmora
