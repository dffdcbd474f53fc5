/*
 * Maps the button's states to the visibility of optional children, the caption's colour and
 * whether it can be pressed, and passes presses on as ButtonClick. It needs an Engine::Button on
 * the same object.
 */
#include "Features/Common/Widgets/WidgetButton.h"

#include "Engine/Motion/Motion.h"
#include "Engine/Widgets/Label.h"

namespace Tilvane {

void WidgetButton::ReadTemplate(const Engine::Attributes& attributes) {
  _activeTextColor = attributes.OneColor("activeTextColor").value_or(_activeTextColor);
  _lockedTextColor = attributes.OneColor("lockedTextColor").value_or(_lockedTextColor);
}

void WidgetButton::Awake() {
  _click = Object().Find<Engine::Button>()->Clicked.Subscribe([this] { ButtonClick(); });
}

void WidgetButton::SetStateDisabled() {
  Object().Find<Engine::Button>()->SetInteractable(false);
  Object().SetActive(false);
}

void WidgetButton::SetState(bool isUsable, bool hasNews) {
  const auto show = [this](const char* name, bool isShown) {
    if (Engine::SceneObject* part = Object().FindBelow(name)) part->SetActive(isShown);
  };
  Object().Find<Engine::Button>()->SetInteractable(isUsable);
  // Undoes SetStateDisabled, so a hidden button returns with any of the other states.
  Object().SetActive(true);
  show("active", isUsable);
  show("locked", !isUsable);
  show("notification", hasNews);
  if (const Engine::SceneObject* label = Object().FindBelow("label")) {
    // A child named "label" must carry a Label component, as the result isn't checked.
    label->Find<Engine::Label>()->SetColor(isUsable ? _activeTextColor : _lockedTextColor);
  }
}

void WidgetButton::HideAndDestroy() { Object().Work().Start(Shrink()); }

Engine::Task<> WidgetButton::Shrink() {
  // The object is destroyed only after the wait, so the shrinking is seen to its end.
  co_await Engine::ScaleTo(Object(), 0, HideDuration);
  Object().Destroy();
}

}  // namespace Tilvane
