#pragma once

#include "Engine/Core/Signal.h"
#include "Engine/Scene/Component.h"
#include "Features/Puzzle/PlayButton/PlayButtonSetup.h"

namespace Tilvane {

// The large button that starts a level: <Use template="PlayButtonView" name="play"/>.
class PlayButtonView : public Engine::Component {
 public:
  void SetupPlayButton(const PlayButtonSetupContainer& container);

  Engine::Signal<> OnPlayButtonClick;

 private:
  void Awake() override;

  Engine::Connection _click;
};

}  // namespace Tilvane
