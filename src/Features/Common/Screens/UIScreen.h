#pragma once

#include "Engine/Scene/SceneObject.h"
#include "Modules/Tools/BlockSystem.h"

namespace Tilvane {

// The base of every screen and popup. Whoever wants its buttons dead blocks the gate with itself as the
// source.
class UIScreen : public Engine::Component {
 public:
  Velmora::BlockSystem InteractivityBlocker{true};

 protected:
  virtual void PostAwake() {}

 private:
  void Awake() final;
  Engine::Connection _gate;
};

}  // namespace Tilvane
