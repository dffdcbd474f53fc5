#pragma once

#include "Features/Common/Screens/UIPopupScreen.h"

namespace Tilvane {

// Says one thing and has one button, "mainButton".
class SingleButtonPopup : public UIPopupScreen {
 public:
  Engine::Signal<> Clicked;

  void Show() override;

 private:
  void PostAwake() override;
  Engine::Connection _mainButton;
};

}  // namespace Tilvane
