#pragma once

#include "Features/Common/Audio/SfxPlayer.h"
#include "Features/Common/Level/LevelType.h"
#include "Features/Common/Screens/UIPopupScreen.h"

namespace Tilvane {

// Asks whether to restart. It is part of the pause popup, which wires its buttons.
class RestartScreen : public UIPopupScreen {
 public:
  explicit RestartScreen(ISfxPlayer& sounds) : _sounds(sounds) {}

  using UIPopupScreen::Show;
  Engine::Task<> Show(LevelType levelType);
  Engine::Task<> Hide(bool skipAnimation = false);

 private:
  ISfxPlayer& _sounds;
};

}  // namespace Tilvane
