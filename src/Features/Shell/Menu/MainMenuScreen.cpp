#include "Features/Shell/Menu/MainMenuScreen.h"

#include "Engine/Scene/SceneObject.h"
#include "Engine/Widgets/Button.h"

namespace Tilvane {

void MainMenuScreen::Awake() {
  _play = Object().Get<Engine::Button>("play").Clicked.Subscribe([this] { PlayClicked(); });
}

}  // namespace Tilvane
