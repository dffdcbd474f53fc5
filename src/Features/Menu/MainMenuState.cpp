/*
 * Sets up segmentation, loads the main menu and opens a welcome popup when Play is clicked. The
 * popup's task runs in _work, apart from OnEnter, which has long ended by then.
 */
#include "Features/Menu/MainMenuState.h"

#include "Features/Menu/MainMenuScreen.h"
#include "Features/Screens/SingleButtonPopup.h"

namespace Tilvane {

Engine::Task<> MainMenuState::OnEnter() {
  _segmentation.SetupSegmentation();
  auto* const screen = co_await _screenService->LoadScreenAssetAsync<MainMenuScreen>(
      "MainMenuScreen", ScreenLocation::MainContainer);
  if (!screen) co_return;
  _play = screen->PlayClicked.Subscribe([this] { _work.Start(ShowWelcome()); });
}

Engine::Task<> MainMenuState::ShowWelcome() {
  auto* const popup = co_await _screenService->LoadScreenAssetAsync<SingleButtonPopup>(
      "WelcomePopup", ScreenLocation::PopupContainer);
  if (!popup) co_return;
  Engine::Completion<> clicked;
  // Declared after the completion it sets, and so disconnected before that is destroyed.
  const Engine::Connection button = popup->Clicked.Subscribe([&] { clicked.Set(); });
  popup->Show();
  co_await clicked.Wait();
  co_await popup->HideAndDestroy();
}

}  // namespace Tilvane
