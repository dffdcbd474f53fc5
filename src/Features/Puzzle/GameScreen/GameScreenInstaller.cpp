/*
 * Registers the component types of the game screen with the container, among them the screen
 * itself, the hinted category's plate and the progress pills. Each type needs a BindView call of
 * its own, so a new component is added to this list.
 */
#include "Features/Puzzle/GameScreen/GameScreenInstaller.h"

#include "Features/Common/Screens/View.h"
#include "Features/Puzzle/GameScreen/AnchorAspectScaler.h"
#include "Features/Puzzle/GameScreen/CategoryNameView.h"
#include "Features/Puzzle/GameScreen/CategoryPanelView.h"
#include "Features/Puzzle/GameScreen/GameplayScreen.h"
#include "Features/Puzzle/GameScreen/HintElement.h"
#include "Features/Puzzle/GameScreen/StageProgressionBar.h"

namespace Tilvane {

void GameScreenInstaller::InternalInstall(Velmora::ContainerBuilder& builder) {
  BindView<AnchorAspectScaler>(builder);
  BindView<CategoryNameView>(builder);
  BindView<CategoryPanelView>(builder);
  BindView<GameplayScreen>(builder);
  BindView<HintElement>(builder);
  BindView<StageProgressionBar>(builder);
}

}  // namespace Tilvane
