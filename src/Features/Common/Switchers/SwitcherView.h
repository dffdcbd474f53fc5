#pragma once

#include "Engine/Scene/SceneObject.h"

namespace Tilvane {

// A row with a switch ("switcher") and an icon ("icon") that shows the state. A click on either toggles it.
class SwitcherView : public Engine::Component {
 public:
  Engine::Signal<bool> OnSwitcherChanged;

  // Shows a state without animation and without raising the event.
  void Setup(bool isEnabled);

 private:
  void Awake() override;

  Engine::Connection _switched, _iconClicked;
};

}  // namespace Tilvane
