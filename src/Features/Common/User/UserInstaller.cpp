/*
 * Registers UserDataProvider with the container as a single instance, which its users share.
 */
#include "Features/Common/User/UserInstaller.h"

#include "Features/Common/User/UserDataProvider.h"

namespace Tilvane {

void UserInstaller::InternalInstall(Velmora::ContainerBuilder& builder) {
  builder.Single<UserDataProvider>();
}

}  // namespace Tilvane
