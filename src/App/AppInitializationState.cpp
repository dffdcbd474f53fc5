#include "App/AppInitializationState.h"

namespace Tilvane {

Engine::Task<> AppInitializationState::OnEnter() {
  // The first frame shows the splash; the steps run in the second.
  co_await _loop.NextFrame();
  co_await _loop.NextFrame();
  _work.Start(InitializeBootstrap());
}

Engine::Task<> AppInitializationState::InitializeBootstrap() {
  co_await _sequence.Run();
  // Offline no step waits, and the machine is still entering this state.
  co_await _notifier.EndOfTransition();
  _notifier.RequestInitializationCompleted();
}

}  // namespace Tilvane
