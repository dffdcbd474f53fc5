/*
 * Connects the rows for music, sound and haptics to their settings. Init shows the stored values
 * and subscribes a setter for each row; Clear drops the subscriptions.
 */
#include "Features/Common/Switchers/SwitcherSettingsScreen.h"

#include "Features/Common/Switchers/SwitcherView.h"

namespace Tilvane {

void SwitcherSettingsScreen::Init() {
  // Init may run at every showing, and old bindings would otherwise call the setters twice.
  _bindings.clear();
  Bind("music", _audioSettings.IsMusicEnabled(), [this](bool on) {
    _audioSettings.SetIsMusicEnalbed(on);
    _audioSettings.Save();
  });
  Bind("sfx", _audioSettings.IsSfxEnabled(), [this](bool on) {
    _audioSettings.SetIsSfxEnalbed(on);
    _audioSettings.Save();
  });
  Object().Get("haptics").SetActive(_hapticsService.IsHapticsAvailable());
  // Without haptics the row is hidden and stays unbound.
  if (!_hapticsService.IsHapticsAvailable()) return;
  Bind("haptics", _hapticsService.IsHapticsEnabled(),
       [this](bool on) { _hapticsService.SetHapticsEnabled(on); });
}

void SwitcherSettingsScreen::Bind(std::string_view switcher, bool isEnabled, std::function<void(bool)> set) {
  auto& view = Object().Get<SwitcherView>(switcher);
  view.Setup(isEnabled);
  _bindings.push_back(view.OnSwitcherChanged.Subscribe(std::move(set)));
}

}  // namespace Tilvane
