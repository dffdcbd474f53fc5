/*
 * Connects the booster buttons to OnBoosterUsed and draws the controller's list of buttons on
 * them. Objects and types are matched by name in both directions, so the template and BoosterType
 * must agree.
 */
#include "Features/Puzzle/Boosters/BoostersPanelView.h"

#include <algorithm>

#include "Engine/Core/EnumName.h"
#include "Engine/Motion/Motion.h"
#include "Engine/Widgets/Button.h"
#include "Engine/Widgets/Label.h"

namespace Tilvane {

void BoostersPanelView::Awake() {
  for (const BoosterType type : Engine::ValuesOf<BoosterType>()) {
    Engine::SceneObject* button = Object().FindBelow(Engine::NameOf(type));
    // A type may lack a button in the template, and is then skipped.
    if (!button) continue;
    _connections.push_back(
        button->Find<Engine::Button>()->Clicked.Subscribe([this, type] { OnBoosterUsed(type); }));
  }
}

void BoostersPanelView::Show(const std::vector<BoosterController::Button>& buttons) {
  // Goes through the children, not the list, so a child whose name is no listed type is hidden as
  // well.
  for (const auto& child : Object().Children()) {
    const auto shown = std::ranges::find(buttons, child->Name(), [](const BoosterController::Button& button) {
      return Engine::NameOf(button.type);
    });
    child->SetActive(shown != buttons.end());
    if (shown == buttons.end()) continue;
    child->Find<Engine::Button>()->SetInteractable(shown->state != BoosterState::Unavailable);
    // At most one of the three marks is on, as each stands for a different state; Unavailable
    // turns them all off.
    child->Get("count").SetActive(shown->state == BoosterState::Available);
    child->Get("video").SetActive(shown->state == BoosterState::Rewardable);
    child->Get("price").SetActive(shown->state == BoosterState::PurchasableWithCurrency);
    child->Get<Engine::Label>("count-text").SetText(std::to_string(shown->count));
    child->Get<Engine::Label>("price-text").SetText(std::to_string(shown->price));
  }
}

void BoostersPanelView::Celebrate(BoosterType type) {
  Engine::SceneObject& count = Object().Get(Engine::NameOf(type)).Get("count");
  // A new punch starts only when the last has ended, so quick calls don't pile up on one object.
  if (count.Work().IsIdle()) count.Work().Start(Engine::Punch(count, 0.4f, 0.6f));
}

void BoostersPanelView::Refuse(BoosterType type) {
  Engine::SceneObject& icon = Object().Get(Engine::NameOf(type)).Get("icon");
  if (icon.Work().IsIdle()) icon.Work().Start(Engine::Shake(icon, 12, 0.4f));
}

}  // namespace Tilvane
