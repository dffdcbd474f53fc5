#pragma once

#include <string>

namespace Velmora {

// The publisher's addresses. Each is empty unless the build was configured with it; see docs/settings.md.
struct BuildLinks {
  std::string supportAddress;  // e-mail
  std::string termsOfServiceUrl, privacyPolicyUrl;
  std::string storePageUrl;  // where players rate the game
};

BuildLinks LoadBuildLinks();

}  // namespace Velmora
