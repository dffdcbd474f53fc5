/*
 * Registers the main canvas, its instance container, the screen service and the single-button
 * popup. The container and the service are bound to their interfaces.
 */
#include "Features/Screens/ScreensInstaller.h"

#include "Features/Screens/ScreenService.h"
#include "Features/Screens/SingleButtonPopup.h"
#include "Features/Screens/View.h"

namespace Tilvane {

void ScreensInstaller::InternalInstall(Velmora::ContainerBuilder& builder) {
  builder.Single<Velmora::InstanceContainer<MainCanvas>>().As<Velmora::IInstanceContainer<MainCanvas>>();
  builder.PerUse<ScreenService>().As<IScreenService>();
  BindView<MainCanvas>(builder);
  BindView<SingleButtonPopup>(builder);
}

}  // namespace Tilvane
