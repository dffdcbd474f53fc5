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

// Which of the two programs is running. A service takes "const BuildKind& build" in its constructor.
struct BuildKind {
  bool isDeveloper = false;
};

}  // namespace Velmora
