/*
 * Registers BotDataProvider with the container as a single object behind the IBotDataProvider
 * interface.
 */
#include "Features/Meta/Bots/BotInstaller.h"

#include "Features/Meta/Bots/BotDataProvider.h"
#include "Modules/Assets/AssetsLoader.h"

namespace Tilvane {

void BotInstaller::InternalInstall(Velmora::ContainerBuilder& builder) {
  builder.Single<BotDataProvider>().As<IBotDataProvider>();
}

}  // namespace Tilvane
