/*
 * Passes the button's click on as OnPlayButtonClick and fills in the badge and label from a
 * prepared container.
 */
#include "Features/Puzzle/PlayButton/PlayButtonView.h"

#include "Engine/Scene/SceneObject.h"
#include "Engine/Widgets/Button.h"
#include "Engine/Widgets/Label.h"
#include "Features/Puzzle/PlayButton/LevelModificatorView.h"

namespace Tilvane {

void PlayButtonView::Awake() {
  _click = Object().Find<Engine::Button>()->Clicked.Subscribe([this] { OnPlayButtonClick(); });
}

void PlayButtonView::SetupPlayButton(const PlayButtonSetupContainer& container) {
  auto& badge = Object().Get<LevelModificatorView>("play-badge");
  badge.Object().SetActive(container.hasModificator);
  // Runs for a hidden badge too, where kinds without a look leave the old one in place.
  badge.SetupLevelModificator(container.levelModificatorType);
  Object().Get<Engine::Label>("play-label").SetText(container.playLevelText);
}

}  // namespace Tilvane
