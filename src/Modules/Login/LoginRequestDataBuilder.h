#pragma once

#include <cstdint>

#include "Modules/Login/InstallationTokenProvider.h"
#include "Modules/Login/LoginInfo.h"

namespace Engine {
class Loop;
class Preferences;
}  // namespace Engine

namespace Velmora {

class Device;

struct AuthorizationRequestData : AuthorizedRequest {
  std::string installationToken, facebookAccessToken, deviceId, applicationId, appsflyerId;
  std::string version, language, platform;
  std::int64_t installDate = 0;  // Unix time in seconds
  bool isOld = false;
  std::string campaign, trafficType, interEcpm;

  void Fields(auto& field) {
    field("installation_token", installationToken);
    field("facebook_access_token", facebookAccessToken);
    field("device_id", deviceId);
    field("application_id", applicationId);
    field("appsflyer_id", appsflyerId);
    field("version", version);
    field("language", language);
    field("platform", platform);
    field("install_date", installDate);
    field("is_old", isOld);
    field("campaign", campaign);
    field("traffic_type", trafficType);
    field("inter_ecpm", interEcpm);
  }
};

// Gathers what a login tells the backend about the device and the installation.
class LoginRequestDataBuilder {
 public:
  struct Services {
    StorageService& storage;
    Engine::Preferences& preferences;
    Engine::Loop& loop;
    const Device& device;
    DeviceIdentifier& identifier;
  };

  LoginRequestDataBuilder(const Services& services, ModuleLogger logger)
      : _services(services), _installationToken(services.storage, services.identifier, logger) {}

  Engine::Task<AuthorizedHttpRequestData<AuthorizationRequestData>> BuildAuthorization(
      std::string route, SocialLoginInfo info, RequestOptions configuration);

 private:
  std::int64_t InstallDate();

  Services _services;
  InstallationTokenProvider _installationToken;
};

}  // namespace Velmora
