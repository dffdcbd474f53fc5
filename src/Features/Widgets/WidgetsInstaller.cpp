/*
 * Binds the shared widget views, namely the countdown timer, the radial progress bar and the
 * button, in one container builder.
 */
#include "Features/Widgets/WidgetsInstaller.h"

#include "Features/Screens/View.h"
#include "Features/Widgets/CountdownTimerUI.h"
#include "Features/Widgets/RadialProgressBar.h"
#include "Features/Widgets/WidgetButton.h"

namespace Tilvane {

void WidgetsInstaller::InternalInstall(Velmora::ContainerBuilder& builder) {
  BindView<CountdownTimerUI>(builder);
  BindView<RadialProgressBar>(builder);
  BindView<WidgetButton>(builder);
}

}  // namespace Tilvane
