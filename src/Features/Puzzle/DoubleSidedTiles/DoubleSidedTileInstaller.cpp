/*
 * Registers the double-sided tile service as a single instance, under its own type and under the
 * start-up interface.
 */
#include "Features/Puzzle/DoubleSidedTiles/DoubleSidedTileInstaller.h"

#include "Features/Puzzle/DoubleSidedTiles/DoubleSidedTileService.h"

namespace Tilvane {

void DoubleSidedTileInstaller::InternalInstall(Velmora::ContainerBuilder& builder) {
  builder.Single<DoubleSidedTileService>().As<DoubleSidedTileService, Velmora::IBootstrapInitialize>();
}

}  // namespace Tilvane
