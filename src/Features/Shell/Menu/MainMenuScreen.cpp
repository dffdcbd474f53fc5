#include "Features/Shell/Menu/MainMenuScreen.h"

#include "Features/Common/Localization/LocalizationExtensions.h"

namespace Tilvane {

void MainMenuScreen::PostAwake() {
  OnClick("play", [this] { PlayClicked(); });
}

void MainMenuScreen::ShowSample(Velmora::IFactory&) {
  LocalizeText(Object().Get<Engine::Label>("play-label"), "PlayLevel", 48);
}

}  // namespace Tilvane
