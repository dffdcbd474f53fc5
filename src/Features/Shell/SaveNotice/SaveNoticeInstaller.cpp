/*
 * Registers SaveNotice under IInitializable, the interface whose Initialize makes its
 * subscription.
 */
#include "Features/Shell/SaveNotice/SaveNoticeInstaller.h"

#include "Features/Shell/SaveNotice/SaveNotice.h"

namespace Tilvane {

void SaveNoticeInstaller::InternalInstall(Velmora::ContainerBuilder& builder) {
  builder.Single<SaveNotice>().As<Engine::IInitializable>();
}

}  // namespace Tilvane
