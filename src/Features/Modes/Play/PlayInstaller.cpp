/*
 * Registers the root state notifier in the container as a single shared instance.
 */
#include "Features/Modes/Play/PlayInstaller.h"

#include "Features/Common/Navigation/ChangeRootStateNotifier.h"

namespace Tilvane {

void PlayInstaller::InternalInstall(Velmora::ContainerBuilder& builder) {
  builder.Single<ChangeRootStateNotifier>();
}

}  // namespace Tilvane
