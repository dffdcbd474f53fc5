/*
 * Binds the pause popup and its restart confirmation as views, so that the container can supply
 * their services.
 */
#include "Features/Puzzle/Pause/PauseInstaller.h"

#include "Features/Common/Screens/View.h"
#include "Features/Puzzle/Pause/PauseScreen.h"
#include "Features/Puzzle/Pause/RestartScreen.h"

namespace Tilvane {

void PauseInstaller::InternalInstall(Velmora::ContainerBuilder& builder) {
  BindView<PauseScreen>(builder);
  BindView<RestartScreen>(builder);
}

}  // namespace Tilvane
