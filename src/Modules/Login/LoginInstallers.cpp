#include "Modules/Login/LoginInstallers.h"

#include "Engine/Assets/Preferences.h"
#include "Engine/Loop/Loop.h"
#include "Modules/Ads/AdsEcpmProvider.h"
#include "Modules/InternetReachability/InternetReachability.h"
#include "Modules/Login/AppsFlyerIdProvider.h"
#include "Modules/Login/BackendLogin.h"
#include "Modules/Login/LoginService.h"
#include "Modules/Sessions/SessionService.h"
#include "Modules/Storage/StorageService.h"
#include "Platform/Device.h"
#include "Platform/DeviceIdentifier.h"

namespace Velmora {

void VelmoraLoginServiceInstaller::Install(ContainerBuilder& builder) {
  builder
      .Single<LoginService>([settings = loginSettings](Engine::Container& services) {
        return std::make_unique<LoginService>(services.Get<LoginService::Services>(), settings,
                                              ModuleLogger(settings.verbose));
      })
      .As<ILoginService, ISocialLoginService>();
}

void LoginWatchdogInstaller::Install(ContainerBuilder& builder) {
  builder
      .Single<LoginWatchdog>([settings = settings](Engine::Container& services) {
        return std::make_unique<LoginWatchdog>(services.Get<LoginWatchdog::Services>(), settings,
                                               ModuleLogger(settings.isVerboseLogging));
      })
      .As<ILoginWatchdog>();
}

void BackendServiceInstaller::InternalInstall(ContainerBuilder& builder) {
  builder.Single<BackendLogin>().As<IBackendLogin>();
}

}  // namespace Velmora
