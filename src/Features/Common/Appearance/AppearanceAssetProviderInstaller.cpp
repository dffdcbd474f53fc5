/*
 * Registers one AppearanceService under two types, so that startup initializes the same object
 * that other code asks for.
 */
#include "Features/Common/Appearance/AppearanceAssetProviderInstaller.h"

#include "Features/Common/Appearance/AppearanceService.h"

namespace Tilvane {

void AppearanceAssetProviderInstaller::InternalInstall(Velmora::ContainerBuilder& builder) {
  builder.Single<AppearanceService>().As<AppearanceService, Velmora::IBootstrapInitialize>();
}

}  // namespace Tilvane
