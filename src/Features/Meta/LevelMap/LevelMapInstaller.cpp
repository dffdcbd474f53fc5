#include "Features/Meta/LevelMap/LevelMapInstaller.h"

#include "Features/Common/Screens/View.h"
#include "Features/Meta/LevelMap/LevelMapService.h"
#include "Features/Meta/LevelMap/LevelMapView.h"

namespace Tilvane {

void LevelMapInstaller::InternalInstall(Velmora::ContainerBuilder& builder) {
  // The map is switched off. To switch it on, register LevelMapService in its twin's place.
  builder.Single<LevelMapServiceNullObj>().As<ILevelMapService>();
  BindView<LevelContainerView>(builder);
  BindView<LevelMapView>(builder);
}

}  // namespace Tilvane
