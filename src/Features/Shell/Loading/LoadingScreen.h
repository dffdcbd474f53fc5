#pragma once

#include "Engine/Scene/SceneObject.h"
#include "Engine/Templates/Attributes.h"

namespace Tilvane {

// A full-screen overlay that catches all touches from the start of Show to the end of Hide.
class LoadingScreen : public Engine::Component {
 public:
  // A cancelled fade jumps to its end value.
  Engine::Task<> Show();
  Engine::Task<> Hide();

  void ForceShow();
  void ForceHide();
  void SetInteractionState(bool isActive) { Object().SetActive(isActive); }

  void ReadTemplate(const Engine::Attributes& attributes);

 private:
  void Awake() override { _isHiddenByDefault ? ForceHide() : ForceShow(); }

  float _showTime = 0.3f, _hideTime = 0.3f;
  bool _isHiddenByDefault = true;
};

}  // namespace Tilvane
