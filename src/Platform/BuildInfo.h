#pragma once

#include <string>

namespace Velmora {

// Constants set by the build.
struct BuildInfo {
  std::string version;  // "1.0.0"
  int buildNumber;
  std::string platformName;
};

const BuildInfo& LoadBuildInfo();

inline constexpr const char* ApplicationId = "com.velmora.tilvane";

// The server that the build was configured with; see docs/server.md. All empty without one.
struct BuildServer {
  std::string url, gameEndPoint, secret;
  std::string assetHost, devAssetHost;  // of the icon packs, for players and for the developer build
};

BuildServer LoadBuildServer();

// Which of the two programs is running. A service takes "const BuildKind& build" in its constructor.
struct BuildKind {
  bool isDeveloper = false;
};

}  // namespace Velmora
