/*
 * Registers one NoAdsPersistent under its full and its read-only interface, so those who write and
 * those who listen share one NoAdsChanged signal.
 */
#include "Features/Economy/NoAds/NoAdsInstaller.h"

#include "Features/Common/User/UserDataProvider.h"
#include "Features/Economy/NoAds/NoAdsPersistent.h"

namespace Tilvane {

void NoAdsInstaller::InternalInstall(Velmora::ContainerBuilder& builder) {
  builder.Single<NoAdsPersistent>().As<INoAdsPersistent, INoAdsPersistentReadonly>();
}

}  // namespace Tilvane
