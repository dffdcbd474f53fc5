/*
 * Shows the overlay before the old state exits and hides it after the new one has entered.
 * Initialize has to finish first: until then, or when it has failed, the handle is empty and both
 * steps are skipped.
 */
#include "Features/Shell/Loading/LoadingStateMachineHook.h"

#include "Engine/Core/Console.h"

namespace Tilvane {

Engine::Task<> LoadingStateMachineHook::Initialize() try {
  _loadingScreen = co_await _screens->LoadScreenAssetAsync<LoadingScreen>(LoadingScreenAssetKey,
                                                                          ScreenLocation::LoadingContainer);
} catch (...) {
  Engine::Console::WriteException("The loading overlay can't be created", std::current_exception());
}

Engine::Task<> LoadingStateMachineHook::OnBeforeExit(Velmora::HookExitPayload) {
  // A hide still running from the last change would work against the Show below.
  _hiding.Cancel();
  if (_loadingScreen) co_await _loadingScreen->Show();
}

Engine::Task<> LoadingStateMachineHook::OnAfterEnter(Velmora::HookEnterPayload) {
  // Started and not awaited, so the state machine needn't wait for the overlay to go.
  if (_loadingScreen) _hiding.Start(_loadingScreen->Hide());
  co_return;
}

}  // namespace Tilvane
