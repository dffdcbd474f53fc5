#pragma once

#include "Engine/Scene/Component.h"
#include "Features/Common/Haptics/HapticsService.h"

namespace Tilvane {

// Lets the player feel a click on the button or toggle of the same object, while it is enabled.
class HapticClickComponent : public Engine::Component {
 public:
  HapticClickComponent(IHapticsService& haptics, HapticsType type) : _haptics(haptics), _type(type) {}

 private:
  void OnEnable() override;
  void OnDisable() override { _click.Disconnect(); }

  IHapticsService& _haptics;
  const HapticsType _type;
  Engine::Connection _click;
};

}  // namespace Tilvane
