#include "App/CompositionRoot.h"

#include "App/Features.h"
#include "Modules/AppEvents/ApplicationEvents.h"
#include "Modules/Assets/AssetsLoaderMaster.h"
#include "Modules/Di/Factory.h"
#include "Modules/Logging/GlobalLogger.h"
#include "Modules/MemoryContexts/MemoryContext.h"
#include "Modules/Sessions/SessionService.h"
#include "Modules/Storage/StorageService.h"
#include "Platform/BuildInfo.h"
#include "Platform/CrashReporter.h"
#include "Platform/Device.h"

namespace Tilvane {

CompositionRoot::CompositionRoot() {
  auto logging = std::make_unique<Velmora::GlobalLoggerInstaller>();
  logging->settings.isLogging = true;
  settingsAssetScopes.push_back(std::move(logging));
  settingsAssetScopes.push_back(std::make_unique<Velmora::ApplicationEventSystemInstaller>());
  settingsAssetScopes.push_back(std::make_unique<Velmora::SessionTrackerInstaller>());
}

void CompositionRoot::Install(Velmora::ContainerBuilder& builder) {
  static Velmora::BuildKind forPlayers;  // the developer build replaces it
  builder.Instance(forPlayers);
  builder.Single<Velmora::Device>();
  builder.Single<Velmora::CrashReporter>();
  builder.Instance(Velmora::LogWrapperManager::GetLogger());
  Velmora::FactoryInstaller::Install(builder);
  Velmora::AssetsLoaderServiceInstaller::Install(builder);
  Velmora::MemoryContextInstaller::Install(builder);
  builder.Single<Velmora::StorageService>();
  InstallFeatures(builder);
}

}  // namespace Tilvane
