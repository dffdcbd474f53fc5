#pragma once

#include "Modules/Backend/AuthorizedRequestBuilder.h"
#include "Modules/Di/Installer.h"
#include "Modules/Http/HttpRequestService.h"
#include "Modules/Logging/ModuleLogger.h"
#include "Modules/NetworkQuality/NetworkQuality.h"
#include "Platform/Device.h"

namespace Velmora {

struct NetworkHealthSettings {
  std::string configRoute = "api/health/ping";
  bool verbose = false;

  // The longest response time of each grade, in milliseconds.
  int ultraThreshold = 60;
  int highThreshold = 120;
  int mediumThreshold = 400;
  int lowThreshold = 900;
};

// Grades the connection by one timed ping. A ping that fails grades VeryLow.
class NetworkQualityService : public INetworkQualityService {
 public:
  struct Services {
    IHttpRequestService& requestService;
    const AuthorizedRequestBuilder& requestBuilder;
    const Device& device;
    Engine::Loop& loop;
  };

  NetworkQualityService(const Services& services, NetworkHealthSettings settings, ModuleLogger logger)
      : _services(services), _settings(std::move(settings)), _logger(logger) {}

  ConnectionType GetConnectionType() const override;
  Engine::Task<ConnectionQuality> GetConnectionQuality() override;

 private:
  ConnectionQuality EvaluateConnectionQuality(double responseMilliseconds) const;
  void LogFailure(const HttpResponse<std::string>& response);

  Services _services;
  NetworkHealthSettings _settings;
  ModuleLogger _logger;
};

class NetworkQualityInstaller : public SettingsAssetScope {
 public:
  void Install(ContainerBuilder& builder) override;

  NetworkHealthSettings settings;
};

}  // namespace Velmora
