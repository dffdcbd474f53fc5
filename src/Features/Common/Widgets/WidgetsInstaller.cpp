#include "Features/Common/Widgets/WidgetsInstaller.h"

#include "Features/Common/Screens/View.h"
#include "Features/Common/Widgets/CountdownTimerUI.h"
#include "Features/Common/Widgets/RadialProgressBar.h"
#include "Features/Common/Widgets/WidgetButton.h"

namespace Tilvane {

void WidgetsInstaller::InternalInstall(Velmora::ContainerBuilder& builder) {
  BindView<CountdownTimerUI>(builder);
  BindView<RadialProgressBar>(builder);
  BindView<WidgetButton>(builder);
}

}  // namespace Tilvane
