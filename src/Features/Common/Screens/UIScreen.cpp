#include "Features/Common/Screens/UIScreen.h"

namespace Tilvane {

void UIScreen::Awake() {
  const auto apply = [this](bool isAvailable) {
    Engine::Group group = Object().GetGroup();
    group.isInteractable = isAvailable;
    Object().SetGroup(group);
  };
  _gate = InteractivityBlocker.StateChanged.Subscribe(apply);
  apply(InteractivityBlocker.IsAvailable());
  PostAwake();
}

}  // namespace Tilvane
