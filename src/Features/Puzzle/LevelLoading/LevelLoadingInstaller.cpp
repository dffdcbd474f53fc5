/*
 * Registers LevelLoaderProvider with the container through Single, leaving its constructor
 * arguments to the container.
 */
#include "Features/Puzzle/LevelLoading/LevelLoadingInstaller.h"

#include "Features/Puzzle/LevelLoading/LevelLoaderProvider.h"

namespace Tilvane {

void LevelLoadingInstaller::InternalInstall(Velmora::ContainerBuilder& builder) {
  builder.Single<LevelLoaderProvider>();
}

}  // namespace Tilvane
