#include "Features/Common/Config/ConfigInstaller.h"

#include "Features/Common/Config/ConfigsContentSyncer.h"

namespace Tilvane {

void ConfigInstaller::InternalInstall(Velmora::ContainerBuilder& builder) {
  builder.Fallback<Velmora::IRemoteSegmentation, Velmora::NoRemoteSegmentation>();
  builder.Single<ConfigsContentSyncer>().As<IConfigsProvider, ConfigsContentSyncer>();
}

}  // namespace Tilvane
