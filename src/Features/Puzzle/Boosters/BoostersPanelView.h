#pragma once

#include <vector>

#include "Engine/Scene/SceneObject.h"
#include "Features/Puzzle/Boosters/BoosterController.h"

namespace Tilvane {

// The row of boosters below the board. Its template has a button named after each type.
class BoostersPanelView : public Engine::Component {
 public:
  Engine::Signal<BoosterType> OnBoosterUsed;

  // Hides the buttons of types that are not in the list.
  void Show(const std::vector<BoosterController::Button>& buttons);

  void Celebrate(BoosterType type);  // the stock has grown
  void Refuse(BoosterType type);     // there was nothing to help with

 private:
  void Awake() override;
  std::vector<Engine::Connection> _connections;
};

}  // namespace Tilvane
