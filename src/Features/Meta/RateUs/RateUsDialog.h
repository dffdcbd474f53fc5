#pragma once

#include <optional>

#include "Features/Common/Screens/UIPopupScreen.h"

namespace Tilvane {

class ISfxPlayer;

// Asks whether the player likes the game.
class RateUsDialog : public UIPopupScreen {
 public:
  explicit RateUsDialog(ISfxPlayer& sounds) : _sounds(sounds) {}

  Engine::Task<> ShowPopup();
  Engine::Task<> ClosePopup() { return HideAndDestroy(); }

  // Returns the answer, which starts ClosePopup. Taps count only from this call on, and only the first.
  Engine::Task<bool> WaitForDestroy();

  Engine::Signal<bool> RateUs;  // true for yes

 private:
  ISfxPlayer& _sounds;
};

}  // namespace Tilvane
