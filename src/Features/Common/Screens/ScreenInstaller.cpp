/*
 * Registers one shared holder for the main canvas and a screen service for each use, so that a
 * service unloads only its own screens.
 */
#include "Features/Common/Screens/ScreenInstaller.h"

#include "Features/Common/Screens/ScreenService.h"
#include "Features/Common/Screens/View.h"

namespace Tilvane {

void ScreenInstaller::InternalInstall(Velmora::ContainerBuilder& builder) {
  builder.Single<Velmora::InstanceContainer<MainCanvas>>().As<Velmora::IInstanceContainer<MainCanvas>>();
  builder.PerUse<ScreenService>().As<IScreenService>();
  BindView<MainCanvas>(builder);
}

}  // namespace Tilvane
