/*
 * Reads the advertising id and the tracking permission from the phone's platform client. Android
 * refreshes both together, while iOS reads the id once at start and asks for the permission at
 * each call. The installer chooses the provider by the client it finds in the container.
 */
#include "Modules/AdsIdentifier/AdsIdentifierProvider.h"

#include "Modules/Logging/Logger.h"
#include "Platform/AdvertisingIdClient.h"

namespace Velmora {

bool AndroidAdsIdentifierProvider::IsEnabled() {
  UpdateIdentifierStatus();
  return _isEnabled;
}

void AndroidAdsIdentifierProvider::UpdateIdentifierStatus() {
  // Reset first, so that a failing client leaves no id from an earlier call and tracking counts as
  // not allowed.
  _adsId.clear();
  _isEnabled = false;
  try {
    _adsId = _client.GetId();
    _isEnabled = !_client.IsLimitAdTrackingEnabled();
  } catch (...) {
    _logger.Log(LogLevel::Warning, {"Unable to get Android Advertising ID", {}, std::current_exception()});
  }
  // The id itself is masked, so the log tells only whether there is one.
  _logger.Debug("Retrieved next adsId: {0}, isEnabled: {1}", _adsId.empty() ? "" : "***", _isEnabled);
}

Engine::Task<> IOSAdsIdentifierProvider::Initialize() {
  _adsId = _client.GetId();
  co_return;
}

bool IOSAdsIdentifierProvider::IsEnabled() {
  return _client.GetAuthorizationStatus() == IAppTrackingClient::Status::Authorized;
}

void AdsIdentifierInstaller::InternalInstall(ContainerBuilder& builder) {
  builder
      .Single<IAdsIdentifierProvider>(
          [](Engine::Container& services) -> std::unique_ptr<IAdsIdentifierProvider> {
            // Android's client is looked up first, then Apple's; with neither, the provider that
            // has no id is used.
            if (services.TryGet<IAdvertisingIdClient>())
              return services.Create<AndroidAdsIdentifierProvider>();
            if (services.TryGet<IAppTrackingClient>()) return services.Create<IOSAdsIdentifierProvider>();
            return std::make_unique<AdsIdentifierProvider>();
          })
      .As<IAdsIdentifierProvider, IBootstrapInitialize>();
}

}  // namespace Velmora
