/*
 * Registers the gallery's icon loader and service as singles and its state per use, then binds the
 * three views that make up its screen.
 */
#include "Features/Meta/Gallery/GalleryInstaller.h"

#include "Features/Common/Analytics/UIAnalyticsSender.h"
#include "Features/Common/Screens/View.h"
#include "Features/Common/User/UserDataProvider.h"
#include "Features/Meta/Gallery/GalleryDisplayItem.h"
#include "Features/Meta/Gallery/GalleryIconLoader.h"
#include "Features/Meta/Gallery/GalleryInspector.h"
#include "Features/Meta/Gallery/GalleryService.h"
#include "Features/Meta/Gallery/GalleryState.h"

namespace Tilvane {

void GalleryInstaller::InternalInstall(Velmora::ContainerBuilder& builder) {
  builder.Single<GalleryIconLoader>();
  builder.Single<GalleryService>();
  // Puts the real service and its null twin behind one interface, so consumers needn't test
  // whether the gallery is on.
  Velmora::BindSwitchable<IGalleryService, GalleryService, GalleryServiceNull, GalleryConfigs>(builder);
  builder.PerUse<GalleryState>();

  BindView<GalleryScreen>(builder);
  BindView<GalleryDisplayItem>(builder);
  BindView<GalleryInspector>(builder);
}

}  // namespace Tilvane
