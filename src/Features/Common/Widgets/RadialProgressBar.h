#pragma once

#include "Engine/Scene/SceneObject.h"
#include "Engine/Templates/Attributes.h"
#include "Engine/Widgets/Ring.h"

namespace Tilvane {

// Progress along a part of the <Ring> on the same object: <Ring view="RadialProgressBar" from=".25"
// to=".75"/>.
class RadialProgressBar : public Engine::Component {
 public:
  // 0 to 100.
  void SetProgressPercent(float percent) {
    Object().Find<Engine::Ring>()->SetFill(_fillStartPosition +
                                           (_fillEndPosition - _fillStartPosition) / 100 * percent);
  }

  void ReadTemplate(const Engine::Attributes& attributes) {
    _fillStartPosition = attributes.Number("from", _fillStartPosition);
    _fillEndPosition = attributes.Number("to", _fillEndPosition);
  }

 private:
  float _fillStartPosition = 0;
  float _fillEndPosition = 1;
};

}  // namespace Tilvane
