#include "Features/Shell/Menu/MainMenuState.h"

#include "Features/Shell/Menu/MainMenuScreen.h"

namespace Tilvane {

Engine::Task<> MainMenuState::OnEnter() {
  _segmentation.SetupSegmentation();
  auto* const screen = co_await _screenService->LoadScreenAssetAsync<MainMenuScreen>(
      "MainMenuScreen", ScreenLocation::MainContainer);
  if (!screen) co_return;
  _play = screen->PlayClicked.Subscribe([this] { _notifier.RequestCoreGame(); });
}

}  // namespace Tilvane
