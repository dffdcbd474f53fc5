#pragma once

#include "Engine/Core/Signal.h"
#include "Engine/Scene/Component.h"

namespace Tilvane {

class MainMenuScreen : public Engine::Component {
 public:
  Engine::Signal<> PlayClicked;

 private:
  void Awake() override;
  Engine::Connection _play;
};

}  // namespace Tilvane
