/*
 * Registers the attribution services, with the processor chosen by the deep link setting at the
 * time Install runs.
 */
#include "Modules/Attribution/AppsflyerServiceInstaller.h"

#include "Modules/Attribution/AppsflyerService.h"

namespace Velmora {

void AppsflyerServiceInstaller::Install(ContainerBuilder& builder) {
  // The lambda captures a copy of the settings, so the container does not depend on this installer
  // staying alive or unchanged.
  builder.Single<AppsflyerModuleSettings>([settings = settings](Engine::Container&) {
    return std::make_unique<AppsflyerModuleSettings>(settings);
  });
  if (settings.isEnableDeeplink) {
    builder.Single<AppsflyerDeeplinkProcessor>().As<IAppsflyerProcessor, IDeeplinkListener>();
  } else {
    builder.Single<AppsflyerCommonProcessor>().As<IAppsflyerProcessor>();
  }
  builder.Single<AppsflyerService>().As<IAppsflyerService, IAppsFlyerIdProvider>();
  builder.Single<AppsflyerListener>().As<AppsflyerListener, IAppsFlyerConversionNotifier>();
}

}  // namespace Velmora
