/*
 * Registers the picture level service, the switchable front that callers take, and the two picture
 * level views.
 */
#include "Features/Modes/PictureLevels/PictureLevelInstaller.h"

#include "Features/Common/Screens/View.h"
#include "Features/Modes/PictureLevels/PictureLevelOutOfTimePopup.h"
#include "Features/Modes/PictureLevels/PictureLevelService.h"
#include "Features/Modes/PictureLevels/PictureLevelTimer.h"

namespace Tilvane {

void PictureLevelInstaller::InternalInstall(Velmora::ContainerBuilder& builder) {
  // One instance serves under both types, so the tutorial's settings and the level sequence work
  // on the same player data.
  builder.Single<PictureLevelService>().As<PictureLevelService, IPictureLevelTutorialSettings>();
  Velmora::BindSwitchable<IPictureLevelService, PictureLevelService, PictureLevelServiceNull,
                          PictureLevelService>(builder);
  BindView<PictureLevelTimer>(builder);
  BindView<PictureLevelOutOfTimePopup>(builder);
}

}  // namespace Tilvane
