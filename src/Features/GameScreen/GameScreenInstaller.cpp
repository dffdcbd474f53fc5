/*
 * Registers the four views of the game screen with the container through BindView, so that a view
 * used in this screen's layout has its binding in one place.
 */
#include "Features/GameScreen/GameScreenInstaller.h"

#include "Features/GameScreen/CategoryNameView.h"
#include "Features/GameScreen/CategoryPanelView.h"
#include "Features/GameScreen/GameplayScreen.h"
#include "Features/GameScreen/StageProgressionBar.h"
#include "Features/Screens/View.h"

namespace Tilvane {

void GameScreenInstaller::InternalInstall(Velmora::ContainerBuilder& builder) {
  BindView<CategoryNameView>(builder);
  BindView<CategoryPanelView>(builder);
  BindView<GameplayScreen>(builder);
  BindView<StageProgressionBar>(builder);
}

}  // namespace Tilvane
