/*
 * Registers a single TimeoutController, which other code reaches through the ITimeoutController
 * interface.
 */
#include "Features/Shell/Timeout/TimeoutInstaller.h"

#include "Features/Shell/Timeout/TimeoutController.h"

namespace Tilvane {

void TimeoutInstaller::InternalInstall(Velmora::ContainerBuilder& builder) {
  builder.Single<TimeoutController>().As<ITimeoutController>();
}

}  // namespace Tilvane
