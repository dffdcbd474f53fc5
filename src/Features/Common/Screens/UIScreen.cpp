/*
 * Copies the blocker's state into the group's interactable flag, then calls PostAwake for derived
 * screens. The connections are stored, so the subscriptions last as long as the screen.
 */
#include "Features/Common/Screens/UIScreen.h"

#include "Engine/Widgets/Button.h"

namespace Tilvane {

void UIScreen::Awake() {
  const auto apply = [this](bool isAvailable) {
    Engine::Group group = Object().GetGroup();
    group.isInteractable = isAvailable;
    Object().SetGroup(group);
  };
  _subscriptions.push_back(InteractivityBlocker.StateChanged.Subscribe(apply));
  // The signal reports later changes, so the initial state is applied by hand.
  apply(InteractivityBlocker.IsAvailable());
  PostAwake();
}

void UIScreen::OnClick(std::string_view button, std::function<void()> handler) {
  _subscriptions.push_back(Object().Get<Engine::Button>(button).Clicked.Subscribe(std::move(handler)));
}

}  // namespace Tilvane
