/*
 * Binds the view of the reward bar and that of a single reward, which the bar creates once for
 * each entry.
 */
#include "Features/Economy/RewardToolBar/RewardToolBarInstaller.h"

#include "Features/Common/Screens/View.h"
#include "Features/Economy/RewardToolBar/RewardToolBarView.h"
#include "Features/Economy/RewardToolBar/RewardView.h"

namespace Tilvane {

void RewardToolBarInstaller::InternalInstall(Velmora::ContainerBuilder& builder) {
  BindView<RewardToolBarView>(builder);
  BindView<RewardView>(builder);
}

}  // namespace Tilvane
