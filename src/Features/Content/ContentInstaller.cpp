/*
 * Registers a levels syncer for each ContentType under its own type, so that a constructor picks
 * the kind by parameter type.
 */
#include "Features/Content/ContentInstaller.h"

#include "Features/Content/LevelsContentSyncer.h"

namespace Tilvane {

void ContentInstaller::InternalInstall(Velmora::ContainerBuilder& builder) {
  builder.Single<DefaultLevelsContentSyncer>();
  builder.Single<DailyLevelsContentSyncer>();
  builder.Single<EventsLevelsContentSyncer>();
  builder.Single<PictureLevelsContentSyncer>();
}

}  // namespace Tilvane
