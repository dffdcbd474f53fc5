#pragma once

#include "Engine/Scene/SceneObject.h"
#include "Modules/Tools/BlockSystem.h"

namespace Velmora {
class IFactory;
}

namespace Tilvane {

// The base of every screen and popup. To disable its buttons, block InteractivityBlocker with the caller as
// the source; nothing else sets the interactable flag.
class UIScreen : public Engine::Component {
 public:
  Velmora::BlockSystem InteractivityBlocker{true};

  // Fills the screen with example data, for --screen and the tests that look at every template. The
  // factory is for a sample that needs services.
  virtual void ShowSample(Velmora::IFactory&) {}

 protected:
  virtual void PostAwake() {}

  // Subscribes to the button of this name for as long as the screen lives.
  void OnClick(std::string_view button, std::function<void()> handler);

 private:
  void Awake() final;
  std::vector<Engine::Connection> _subscriptions;
};

}  // namespace Tilvane
