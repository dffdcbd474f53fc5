#pragma once

#include "Engine/Scene/SceneObject.h"

namespace Tilvane {

// Marks the place of a frame-rate bar, once for an object. It draws nothing.
class FPSBarOnGUI : public Engine::Component {
  void Awake() override {
    if (Object().Find<FPSBarOnGUI>() != this) throw std::logic_error("An object takes one FPSBarOnGUI.");
  }
};

}  // namespace Tilvane
