/*
 * Subscribes to the object's toggle or, failing that, its button, so the object must have one of
 * them when it is enabled.
 */
#include "Features/Common/Haptics/HapticClickComponent.h"

#include "Engine/Widgets/Toggle.h"

namespace Tilvane {

void HapticClickComponent::OnEnable() {
  const auto play = [this] { _haptics.PlayWithAutoCorrectionHapticsStrength(_type); };
  if (auto* toggle = Object().Find<Engine::Toggle>()) {
    _click = toggle->Changed.Subscribe([play](bool) { play(); });
  } else {
    _click = Object().Find<Engine::Button>()->Clicked.Subscribe(play);
  }
}

}  // namespace Tilvane
