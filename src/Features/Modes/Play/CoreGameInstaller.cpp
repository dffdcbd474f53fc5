/*
 * Registers what playing a level needs from the container: one shared notifier for changes of the
 * root state, and the views of the reward button, time popup and loading icon.
 */
#include "Features/Modes/Play/CoreGameInstaller.h"

#include "Features/Common/Navigation/ChangeRootStateNotifier.h"
#include "Features/Common/Screens/View.h"
#include "Features/Modes/Play/GetRewardButton.h"
#include "Features/Modes/Play/LimitationPopup.h"

namespace Tilvane {

void CoreGameInstaller::InternalInstall(Velmora::ContainerBuilder& builder) {
  builder.Single<ChangeRootStateNotifier>();
  BindView<GetRewardButton>(builder);
  BindView<GetTimePopup>(builder);
  BindView<LoadingIconAnimation>(builder);
}

}  // namespace Tilvane
