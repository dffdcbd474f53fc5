#pragma once

#include "Features/Common/Screens/UIPopupScreen.h"

namespace Tilvane {

// The frame of every settings page: its fades, its close button and, except on the main page, its back
// button.
class SettingsScreen : public UIPopupScreen {
 public:
  Engine::Signal<> BackButtonClick, CloseButtonClick;

  // The later of the two takes over from one that still fades. A page that fades out takes no touches.
  Engine::Task<> Enable();
  void Disable() { Object().Work().Start(FadeOut()); }
  void ForceDisable();

  void Show() override { Object().Work().Start(Enable()); }

 protected:
  void PostAwake() override;
  void RaiseOnClick(std::string_view button, Engine::Signal<>& event);

 private:
  Engine::Task<> FadeOut();

  bool _isEnabled = false;
};

}  // namespace Tilvane
