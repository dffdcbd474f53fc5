/*
 * Registers one UserDataProvider, reachable by its own type and as a bootstrap initializer.
 */
#include "Features/User/UserInstaller.h"

#include "Features/User/UserDataProvider.h"

namespace Tilvane {

void UserInstaller::InternalInstall(Velmora::ContainerBuilder& builder) {
  builder.Single<UserDataProvider>().As<UserDataProvider, Velmora::IBootstrapInitialize>();
}

}  // namespace Tilvane
