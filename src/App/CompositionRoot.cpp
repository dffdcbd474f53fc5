/*
 * Registers the services from which the game's container is built. The constructor only fills two
 * inherited lists with installers, while Install registers single services and runs further module
 * installers on the builder, ending with the features. Game::Compose makes a temporary
 * CompositionRoot, calls Configure on it and then runs its own extra installer, so that a service
 * registered here can still be replaced.
 */
#include "App/CompositionRoot.h"

#include "App/Features.h"
#include "App/ServicesInstaller.h"
#include "App/StartUp/StartUpSequence.h"
#include "Engine/Sound/Speaker.h"
#include "Modules/AdsIdentifier/AdsIdentifierProvider.h"
#include "Modules/AppEvents/ApplicationEvents.h"
#include "Modules/AppEvents/ApplicationPause.h"
#include "Modules/Assets/AssetsLoaderMaster.h"
#include "Modules/Backend/AuthorizedHttpServiceInstaller.h"
#include "Modules/Consent/ConsentCleanerService.h"
#include "Modules/Consent/ConsentService.h"
#include "Modules/Di/Factory.h"
#include "Modules/Http/HttpServiceInstaller.h"
#include "Modules/InternetReachability/InternetReachabilityProvider.h"
#include "Modules/Logging/GlobalLogger.h"
#include "Modules/Login/LoginInstallers.h"
#include "Modules/MemoryContexts/MemoryContext.h"
#include "Modules/NetworkQuality/HttpServiceProvider.h"
#include "Modules/NetworkQuality/NetworkQualityService.h"
#include "Modules/ServerTime/ServerTimeService.h"
#include "Modules/Sessions/SessionService.h"
#include "Modules/Storage/StorageService.h"
#include "Modules/UserSession/UserService.h"
#include "Platform/AddressOpener.h"
#include "Platform/Application.h"
#include "Platform/BuildInfo.h"
#include "Platform/CrashReporter.h"
#include "Platform/Device.h"
#include "Platform/DeviceIdentifier.h"
#include "Platform/RuntimePlatform.h"

namespace Tilvane {

// Runs before Configure is called, so both lists are filled by the time a builder comes in. The
// lists own the installers.
CompositionRoot::CompositionRoot() {
  auto logging = std::make_unique<Velmora::GlobalLoggerInstaller>();
  // Must be set before the move in the next line, which leaves this pointer null.
  logging->settings.isLogging = true;
  settingsAssetScopes.push_back(std::move(logging));
  settingsAssetScopes.push_back(std::make_unique<Velmora::ApplicationEventSystemInstaller>());
  settingsAssetScopes.push_back(std::make_unique<Velmora::SessionTrackerInstaller>());
  settingsAssetScopes.push_back(std::make_unique<Velmora::HttpServiceInstaller>());
  settingsAssetScopes.push_back(std::make_unique<Velmora::AuthorizedHttpServiceInstaller>());
  settingsAssetScopes.push_back(std::make_unique<Velmora::UserServiceInstaller>());
  settingsAssetScopes.push_back(std::make_unique<Velmora::LoginWatchdogInstaller>());
  settingsAssetScopes.push_back(std::make_unique<Velmora::ServerTimeServiceAssetInstaller>());
  settingsAssetScopes.push_back(std::make_unique<Velmora::NetworkQualityInstaller>());
  settingsAssetScopes.push_back(std::make_unique<Velmora::ConsentServiceInstaller>());
  sceneComponentScopes.push_back(std::make_unique<ServicesInstaller>());
}

void CompositionRoot::Install(Velmora::ContainerBuilder& builder) {
  // FirstScreen reads isDeveloper from this object to choose between "development" and
  // "production" in the login event.
  builder.Single<Velmora::BuildKind>([](Engine::Container&) {
    return std::make_unique<Velmora::BuildKind>();  // for players; the developer build replaces it
  });
  // Has a factory of its own because the kind of platform is a constructor argument. The plain
  // Single calls below leave the construction to the container.
  builder.Single<Velmora::RuntimePlatform>([](Engine::Container&) {
    return std::make_unique<Velmora::RuntimePlatform>(Velmora::RuntimePlatform::Desktop);
  });
  builder.Single<Velmora::Application>();
  builder.Single<Velmora::Device>();
  builder.Single<Velmora::DeviceIdentifier>();
  builder.Single<Velmora::CrashReporter>();
  builder.Single<Velmora::ConsentPlatform>();
  // Hands over a logger that exists already. Game's constructor has called LogManager::WriteTo by
  // then, as Compose runs only from Start and StartWithoutState.
  builder.Instance(Velmora::LogWrapperManager::GetLogger());
  Velmora::InternetReachabilityInstaller::Install(builder);
  Velmora::FactoryInstaller::Install(builder);
  Velmora::AssetsLoaderServiceInstaller::Install(builder);
  Velmora::MemoryContextInstaller::Install(builder);
  builder.Single<Velmora::StorageService>();
  // Game::OnPause asks the container for this type, so pausing depends on this registration.
  builder.Single<Velmora::ApplicationPause>();
  Velmora::BackendServiceInstaller::Install(builder);
  Velmora::HttpServiceProviderInstaller::Install(builder);
  Velmora::VelmoraConsentCleanerInstaller::Install(builder);
  Velmora::AdsIdentifierInstaller::Install(builder);
  builder.Single<Velmora::AddressOpener>();
  builder.Single<BackgroundLoadingProvider>();
  // AppInitializationState runs it in the normal game, and Game::StartWithoutState resolves it to
  // run the same steps without any state.
  builder.Single<StartUpSequence>();
  InstallFeatures(builder);
}

}  // namespace Tilvane
