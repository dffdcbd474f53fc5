#pragma once

#include "Features/Common/Popups/PopupView.h"

namespace Tilvane {

// Says one thing and has one button, "mainButton", which answers Continue.
class SingleButtonPopup : public PopupView<> {
 public:
  Engine::Signal<> Clicked;

 private:
  void PostAwake() override;
};

}  // namespace Tilvane
