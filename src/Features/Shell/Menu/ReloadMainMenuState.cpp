/*
 * Puts up a cover screen, initializes the content again if required, and then keeps asking for the
 * main menu until the state is left.
 */
#include "Features/Shell/Menu/ReloadMainMenuState.h"

#include "Features/Common/Logging/Logger.h"

namespace Tilvane {

namespace {

constexpr const char* ReloadMainMenuScreenAssetKey = "ReloadMainMenuScreen";
constexpr int DisposePreviousStateDelay = 1000;  // milliseconds

}  // namespace

Engine::Task<> ReloadMainMenuState::OnEnter() {
  _screen = co_await _screenService->LoadScreenAssetAsync<ReloadMineMenuScreen>(
      ReloadMainMenuScreenAssetKey, ScreenLocation::LoadingContainer);
  // Started and not awaited: the task loops without an exit of its own, so awaiting it would keep
  // OnEnter from finishing. OnExit cancels it.
  _work.Start(LoadMainScreenWithDelay());
}

Engine::Task<> ReloadMainMenuState::OnExit() {
  _work.Cancel();
  co_return;
}

Engine::Task<> ReloadMainMenuState::LoadMainScreenWithDelay() {
  Logger().Information("ReloadMainMenuState LoadMainScreenWithDelay {0}", _contentService.RequiresReInit());
  try {
    if (_contentService.RequiresReInit()) co_await _contentService.Initialize();
  } catch (...) {
    Logger().Error(std::current_exception(), "The content can't be reloaded; the menu keeps the old one");
  }
  // Ends when this state is left, so a menu that fails to open is requested again.
  while (true) {
    // The division by a double turns 1000 milliseconds into 1.0 seconds.
    co_await _loop.GameTime().Delay(DisposePreviousStateDelay / 1000.0);
    co_await _notifier.EndOfTransition();
    _notifier.RequestMainMenu();
  }
}

}  // namespace Tilvane
