#pragma once

#include "Engine/Scene/SceneObject.h"
#include "Engine/Templates/Attributes.h"
#include "Modules/Di/Disposable.h"

namespace Tilvane {

// A button for a rewarded video, with an icon at rest ("getIconDefault") and one for waiting
// ("getIconLoading").
class GetRewardButton : public Engine::Component {
 public:
  // Shows the waiting icon as long as the handle is kept.
  Velmora::Disposable ShowWaiting();
};

// Turns its object by `speed` degrees a second.
class LoadingIconAnimation : public Engine::Component {
 public:
  void ReadTemplate(const Engine::Attributes& attributes) { _speed = attributes.Number("speed", _speed); }

 private:
  void Update() override;

  float _speed = 360;
};

}  // namespace Tilvane
