#pragma once

#include "Engine/Async/Task.h"

namespace Tilvane {

class PopupService;

// Where a player is sent who wants help in a level and can't pay for it. The game has no shop yet, so this
// only says that coins are missing.
class BoosterShop {
 public:
  explicit BoosterShop(PopupService& popups) : _popups(popups) {}

  // Ends when the player is back in the level.
  Engine::Task<> Open();

 private:
  PopupService& _popups;
};

}  // namespace Tilvane
