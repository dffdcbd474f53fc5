#pragma once

#include "Modules/Di/Installer.h"
#include "Modules/NetworkQuality/NetworkQuality.h"

namespace Velmora {

// How good the connection is, measured again when its kind changes, and how long a request may take on it.
class HttpServiceProvider {
 public:
  explicit HttpServiceProvider(INetworkQualityService& networkQualityService)
      : _networkQualityService(networkQualityService) {}

  ConnectionType GetConnectionType() const { return _networkQualityService.GetConnectionType(); }
  Engine::Task<ConnectionQuality> GetConnectionQuality();
  Engine::Task<int> GetRecommendedTimeout();  // in seconds

 private:
  INetworkQualityService& _networkQualityService;
  ConnectionType _cachedConnectionType = ConnectionType::Undefined;
  ConnectionQuality _cachedConnectionQuality = ConnectionQuality::NotDetermined;
};

class HttpServiceProviderInstaller : public Installer<HttpServiceProviderInstaller> {
  void InternalInstall(ContainerBuilder& builder) override { builder.Single<HttpServiceProvider>(); }
};

}  // namespace Velmora
