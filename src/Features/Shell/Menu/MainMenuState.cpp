#include "Features/Shell/Menu/MainMenuState.h"

namespace Tilvane {

Engine::Task<> MainMenuState::OnEnter() {
  _segmentation.SetupSegmentation();
  _screen = co_await _screenService->LoadScreenAssetAsync<MainMenuScreen>("MainMenuScreen",
                                                                          ScreenLocation::MainContainer);
  if (!_screen) co_return;
  _play = _screen->PlayClicked.Subscribe([this] { _notifier.RequestCoreGame({}); });
}

}  // namespace Tilvane
