/*
 * Ties buttons, toggles and touch areas to the recorder in both directions. When one is used, its
 * subscription from Awake reports the interaction. A replay goes through the widget's own signal
 * or state, so the game reacts as it does to a player. Buttons and toggles may first be checked
 * for whether a click could reach them.
 */
#include "Features/Shell/Developer/EndToEnd/RecordedElements.h"

#include "Engine/Scene/Scene.h"
#include "Engine/Scene/SystemOverlay.h"
#include "Engine/Widgets/Toggle.h"

namespace Velmora::EndToEnd {

using Engine::Vec2;

bool UIInteraction::IsUIObjectClickable(const Engine::SceneObject& target) {
  const Engine::Pointer& pointer = target.GetScene().Pointer();
  // While input is blocked, elements inside a system overlay still count as clickable.
  if (pointer.IsBlocked() && !target.FindInParents<Engine::SystemOverlay>()) return false;
  if (const auto* button = target.Find<Engine::Button>(); button && !button->IsInteractable()) return false;

  // Tests the centre of the target. The first area hit there must belong to the target or to one
  // of its descendants, so an element covered at its centre by something else is refused.
  const auto hits = pointer.AreasAt(target.CanvasRect().Center());
  if (hits.empty() || !hits.front()->IsInteractable()) return false;
  const Engine::SceneObject* hit = &hits.front()->Object();
  while (hit && hit != &target) hit = hit->Parent();
  return hit != nullptr;
}

bool IRecordedElement::PassesValidation() const {
  return interactionValidationType != InteractionValidationType::ClickValidation ||
         UIInteraction::IsUIObjectClickable(Object());
}

void RecordedButtonContainer::Awake() {
  // The object must already have its Button when this runs, as the lookup is not checked for null.
  _used = Object().Find<Engine::Button>()->Clicked.Subscribe([this] { UserInteracted({}); });
}

bool RecordedButtonContainer::TrySimulateUserInput(const InteractionData&) {
  if (!PassesValidation()) return false;
  Object().Find<Engine::Button>()->Clicked();
  return true;
}

void RecordedToggleContainer::Awake() {
  _isInGroup = Object().FindInParents<Engine::ToggleGroup>() != nullptr;
  _used = Object().Find<Engine::Toggle>()->Changed.Subscribe([this](bool isOn) {
    // In a group, switching one toggle on can switch another off. Reporting only the first keeps a
    // single tap from being recorded twice.
    if (isOn || !_isInGroup) UserInteracted({});
  });
}

bool RecordedToggleContainer::TrySimulateUserInput(const InteractionData&) {
  if (!PassesValidation()) return false;
  auto& toggle = *Object().Find<Engine::Toggle>();
  // Flips the current state, as a tap would. The recording holds no target value, so the toggle
  // must be in the same state as when it was recorded.
  toggle.SetOn(!toggle.IsOn());
  return true;
}

void RecordedPointerContainer::Awake() {
  _used = Object().Find<Engine::TouchArea>()->Clicked.Subscribe([this](const Engine::Touch& touch) {
    ClickEvent(touch);
    UserInteracted({"", NormalizePosition(touch.position)});
  });
}

bool RecordedPointerContainer::TrySimulateUserInput(const InteractionData& data) {
  const Vec2 position = DenormalizePosition(data.Position);
  // Start and position are equal, so the touch has not moved. The click validation is not
  // consulted here.
  Object().Find<Engine::TouchArea>()->Clicked({.position = position, .start = position});
  return true;
}

Vec2 RecordedPointerContainer::NormalizePosition(Vec2 point) const {
  // Stored as fractions with y flipped, so a replay may use another scene size. In a scene of 540
  // by 1170, the point (135, 234) becomes (0.25, 0.8), and DenormalizePosition turns it back.
  const Vec2 fraction = point / GetScene().Size();
  return {fraction.x, 1 - fraction.y};
}

Vec2 RecordedPointerContainer::DenormalizePosition(Vec2 fraction) const {
  return Vec2{fraction.x, 1 - fraction.y} * GetScene().Size();
}

}  // namespace Velmora::EndToEnd
