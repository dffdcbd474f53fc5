/*
 * Turns the widget's plain click into a signal that carries the mode's type, and dresses the
 * button as active or locked.
 */
#include "Features/Meta/GenericGameModes/GenericGameModesButtonView.h"

#include "Engine/Scene/SceneObject.h"
#include "Engine/Widgets/Button.h"
#include "Engine/Widgets/Image.h"
#include "Engine/Widgets/Label.h"

namespace Tilvane {

void GenericGameModesButtonView::Awake() {
  // The type is read at the click, not here, so Initialize may run later or change it. Until then
  // it is None.
  _click =
      Object().Find<Engine::Button>()->Clicked.Subscribe([this] { ButtonClicked(_genericGameModesType); });
}

void GenericGameModesButtonView::Initialize(const std::string& label, GenericGameModesType type,
                                            bool isActive) {
  _genericGameModesType = type;
  Object().Find<Engine::Button>()->SetInteractable(isActive);
  Object().Get("active-state").SetActive(isActive);
  Object().Get("locked-state").SetActive(!isActive);
  Object().Get<Engine::Label>("active-label").SetText(label);
  Object().Get<Engine::Label>("locked-label").SetText(label);
  // Every type other than Picture gets the second icon.
  const char* icon = type == GenericGameModesType::Picture ? "pictures/artist-palette" : "pictures/brain";
  Object().Get<Engine::Image>("mode-icon").SetAddress(icon);
}

}  // namespace Tilvane
