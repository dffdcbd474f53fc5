#pragma once

#include <vector>

#include "Engine/Scene/SceneObject.h"
#include "Features/Puzzle/Boosters/BoosterController.h"

namespace Tilvane {

// The row of boosters below the board. Its template has a button for each type, called like it.
class BoostersPanelView : public Engine::Component {
 public:
  Engine::Signal<BoosterType> OnBoosterUsed;

  // Types that are not among them are hidden.
  void Show(const std::vector<BoosterController::Button>& buttons);

 private:
  void Awake() override;
  std::vector<Engine::Connection> _connections;
};

}  // namespace Tilvane
