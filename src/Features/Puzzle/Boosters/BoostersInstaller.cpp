/*
 * Binds BoostersPanelView in the container builder, so that the container knows the view of the
 * panel.
 */
#include "Features/Puzzle/Boosters/BoostersInstaller.h"

#include "Features/Common/Screens/View.h"
#include "Features/Puzzle/Boosters/BoostersPanelView.h"

namespace Tilvane {

void BoostersInstaller::InternalInstall(Velmora::ContainerBuilder& builder) {
  BindView<BoostersPanelView>(builder);
}

}  // namespace Tilvane
