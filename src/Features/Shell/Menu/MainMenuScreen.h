#pragma once

#include "Features/Common/Screens/UIScreen.h"

namespace Tilvane {

class MainMenuScreen : public UIScreen {
 public:
  Engine::Signal<> PlayClicked;

  void ShowSample(Velmora::IFactory&) override;

 private:
  void PostAwake() override;
};

}  // namespace Tilvane
