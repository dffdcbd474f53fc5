/*
 * Registers the one object that owns the configuration.
 */
#include "Features/Common/Config/ConfigInstaller.h"

#include "Features/Common/Config/ConfigsContentSyncer.h"
#include "Features/Common/Connection/RemoteConnectionService.h"
#include "Modules/NetworkQuality/HttpServiceProvider.h"
#include "Modules/RemoteSegmentation/RemoteSegmentation.h"

namespace Tilvane {

void ConfigInstaller::InternalInstall(Velmora::ContainerBuilder& builder) {
  // Both types are bound in one registration, so that code calling Init or TryUpdate changes the
  // same configuration that readers see through IConfigsProvider.
  builder.Single<ConfigsContentSyncer>().As<IConfigsProvider, ConfigsContentSyncer>();
}

}  // namespace Tilvane
