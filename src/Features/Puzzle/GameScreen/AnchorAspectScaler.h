#pragma once

#include "Engine/Scene/SceneObject.h"
#include "Engine/Templates/Attributes.h"

namespace Tilvane {

// Adapts its object's horizontal anchors to the screen's aspect, once, when it wakes: their span shrinks on a
// screen that is wider than the base size and grows on a narrower one.
class AnchorAspectScaler : public Engine::Component {
 public:
  float baseWidth = 1080, baseHeight = 1920;
  Engine::Vec2 baseAnchorMin{0, 0}, baseAnchorMax{1, 1};
  float scalingCoefficient = 1;  // 0 keeps the base anchors

  void ReadTemplate(const Engine::Attributes& attributes);
  void Apply();

 private:
  void Awake() override { Apply(); }
};

}  // namespace Tilvane
