#include "Features/Meta/Gallery/GalleryInstaller.h"

#include "Features/Common/User/UserDataProvider.h"
#include "Features/Meta/Gallery/GalleryIconLoader.h"
#include "Features/Meta/Gallery/GalleryService.h"

namespace Tilvane {

void GalleryInstaller::InternalInstall(Velmora::ContainerBuilder& builder) {
  builder.Single<GalleryIconLoader>();
  builder.Single<GalleryService>();
  Velmora::BindSwitchable<IGalleryService, GalleryService, GalleryServiceNull, GalleryConfigs>(builder);
}

}  // namespace Tilvane
