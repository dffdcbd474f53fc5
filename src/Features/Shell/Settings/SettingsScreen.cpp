/*
 * Fades a settings page in and out and turns its button clicks into signals.
 */
#include "Features/Shell/Settings/SettingsScreen.h"

namespace Tilvane {

void SettingsScreen::PostAwake() {
  Object().SetAlpha(0);
  RaiseOnClick("closeButton", CloseButtonClick);
  if (Object().FindBelow("backButton")) RaiseOnClick("backButton", BackButtonClick);
}

// The handler keeps a reference, so the signal must live as long as the button; the pages pass
// their own members.
void SettingsScreen::RaiseOnClick(std::string_view button, Engine::Signal<>& event) {
  OnClick(button, [&event] { event(); });
}

Engine::Task<> SettingsScreen::Enable() {
  _isEnabled = true;
  Object().SetActive(true);
  co_await AnimateShow();
}

Engine::Task<> SettingsScreen::FadeOut() {
  _isEnabled = false;
  co_await AnimateHide(false);
  // If Enable ran during the fade, the flag is true again and the page must stay active.
  if (!_isEnabled) ForceDisable();
}

void SettingsScreen::ForceDisable() {
  Object().SetAlpha(0);
  Object().SetActive(false);
}

}  // namespace Tilvane
