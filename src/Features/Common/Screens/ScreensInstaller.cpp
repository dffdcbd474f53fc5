/*
 * Gives users of the canvas one common holder but a ScreenService each, whose destruction then
 * removes the screens loaded through it and no others.
 */
#include "Features/Common/Screens/ScreensInstaller.h"

#include "Features/Common/Screens/ScreenService.h"
#include "Features/Common/Screens/View.h"

namespace Tilvane {

void ScreensInstaller::InternalInstall(Velmora::ContainerBuilder& builder) {
  builder.Single<Velmora::InstanceContainer<MainCanvas>>().As<Velmora::IInstanceContainer<MainCanvas>>();
  builder.PerUse<ScreenService>().As<IScreenService>();
  BindView<MainCanvas>(builder);
}

}  // namespace Tilvane
