#pragma once

#include "Modules/Di/Installer.h"
#include "Modules/NetworkQuality/NetworkQuality.h"

namespace Velmora {

// The connection's quality, measured again when the network type changes, and the request time-out that suits
// it.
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
