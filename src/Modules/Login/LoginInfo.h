#pragma once

#include <string>

#include "Modules/Backend/AuthorizedRequest.h"

namespace Velmora {

// What a login tells the backend about the player.
struct LoginInfo {
  std::string externalAnalyticsId;
  bool isFirstSession = false;
  std::string campaign, trafficType;
  double interEcpm = 0;
};

struct SocialLoginInfo : LoginInfo {
  std::string socialToken;
};

struct LoginSettings {
  bool verbose = false;
  std::string route = "api/secure/login/device";
  std::string routeSocial = "api/secure/login/facebook";
};

}  // namespace Velmora
