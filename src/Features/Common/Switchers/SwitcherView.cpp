/*
 * Keeps the switch and the icon in the same state. A click on the icon is passed to the switch,
 * whose change handler alone updates the icon and raises OnSwitcherChanged.
 */
#include "Features/Common/Switchers/SwitcherView.h"

#include "Engine/Widgets/Toggle.h"

namespace Tilvane {

using Engine::Toggle;

void SwitcherView::Awake() {
  Toggle& switcher = Object().Get<Toggle>("switcher");
  Toggle& icon = Object().Get<Toggle>("icon");
  _iconClicked = icon.Changed.Subscribe([&switcher](bool isOn) { switcher.SetOn(isOn); });
  _switched = switcher.Changed.Subscribe([this, &icon](bool isOn) {
    // Silent, or the icon would call the switch back.
    icon.SetOnWithoutNotify(isOn);
    OnSwitcherChanged(isOn);
  });
}

void SwitcherView::Setup(bool isEnabled) {
  for (const char* name : {"switcher", "icon"}) Object().Get<Toggle>(name).SetOnWithoutNotify(isEnabled);
}

}  // namespace Tilvane
