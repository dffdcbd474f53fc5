/*
 * Registers the level switch and its startup step as single instances, each reachable through the
 * interface that it implements.
 */
#include "Features/Meta/LevelSequence/LevelsChangeInstaller.h"

#include "Features/Meta/LevelSequence/LevelSequence.h"

namespace Tilvane {

void LevelsChangeInstaller::InternalInstall(Velmora::ContainerBuilder& builder) {
  builder.Single<LevelsChangeService>().As<ILevelsChangeService>();
  builder.Single<LevelChangeStep>().As<Velmora::IBootstrapInitialize>();
}

}  // namespace Tilvane
