/*
 * Registers the level map's service and views. ILevelMapService resolves to LevelMapService or to
 * its null object, as LevelMapSwitch decides, so users of the interface needn't check the setting.
 */
#include "Features/Meta/LevelMap/LevelMapInstaller.h"

#include "Features/Common/Screens/View.h"
#include "Features/Meta/LevelMap/LevelMapService.h"
#include "Features/Meta/LevelMap/LevelMapView.h"

namespace Tilvane {

void LevelMapInstaller::InternalInstall(Velmora::ContainerBuilder& builder) {
  builder.Single<LevelMapService>();
  Velmora::BindSwitchable<ILevelMapService, LevelMapService, LevelMapServiceNullObj, LevelMapSwitch>(builder);
  BindView<LevelContainerView>(builder);
  BindView<LevelMapView>(builder);
}

}  // namespace Tilvane
