#include "Features/GameScreen/GameScreenInstaller.h"

#include "Features/GameScreen/CategoryNameView.h"
#include "Features/GameScreen/CategoryPanelView.h"
#include "Features/GameScreen/GameplayScreen.h"
#include "Features/Screens/View.h"

namespace Tilvane {

void GameScreenInstaller::InternalInstall(Velmora::ContainerBuilder& builder) {
  BindView<CategoryNameView>(builder);
  BindView<CategoryPanelView>(builder);
  BindView<GameplayScreen>(builder);
}

}  // namespace Tilvane
