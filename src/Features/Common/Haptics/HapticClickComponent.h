#pragma once

#include "Engine/Scene/Component.h"
#include "Features/Common/Haptics/HapticsService.h"

namespace Tilvane {

// Lets the player feel a click on the button or toggle of the same object: <Button haptics="LightImpact"/>.
class HapticClickComponent : public Engine::Component {
 public:
  HapticClickComponent(IHapticsService& haptics, HapticsType type) : _haptics(haptics), _type(type) {}

 private:
  void Awake() override;

  IHapticsService& _haptics;
  const HapticsType _type;
  Engine::Connection _click, _change;
};

}  // namespace Tilvane
