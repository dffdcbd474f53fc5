#pragma once

#include <string>

#include "Engine/Scene/SceneObject.h"
#include "Engine/Templates/Attributes.h"
#include "Modules/Di/InstanceContainer.h"

namespace Tilvane {

// The splash, which covers the screen from the launch until the first screen is ready. It catches no touches.
class Preloader : public Engine::Component {
 public:
  // Starts the final fade and returns at once.
  void HideLoader();

  // Shows that the game can't start, until the player taps "try again".
  Engine::Task<> ShowFailure();

  void ReadTemplate(const Engine::Attributes& attributes);

 private:
  void Awake() override;
  Engine::Task<> FadeMakersGroup();
  Engine::Task<> FadeLoadingGroup();

  float _switchTime = 1;   // seconds until the maker's group fades
  float _hideTime = 0.5f;  // of each fade
};

// Logs why the start has stopped and waits until the player tries again. Throws when there is no splash.
Engine::Task<> AskToTryAgain(Velmora::IInstanceContainer<Preloader>& splash, std::string reason);

}  // namespace Tilvane
