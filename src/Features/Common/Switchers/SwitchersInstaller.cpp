/*
 * Registers the settings panel and its switch row as views, so that templates can name them and
 * the container supplies their constructor arguments.
 */
#include "Features/Common/Switchers/SwitchersInstaller.h"

#include "Features/Common/Screens/View.h"
#include "Features/Common/Switchers/SwitcherSettingsScreen.h"
#include "Features/Common/Switchers/SwitcherView.h"

namespace Tilvane {

void SwitchersInstaller::InternalInstall(Velmora::ContainerBuilder& builder) {
  BindView<SwitcherSettingsScreen>(builder);
  BindView<SwitcherView>(builder);
}

}  // namespace Tilvane
