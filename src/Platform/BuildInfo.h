#pragma once

#include <string>

namespace Velmora {

// What the build says of itself.
struct BuildInfo {
  std::string version;  // "1.0.0"
  int buildNumber;
  std::string platformName;
};

const BuildInfo& LoadBuildInfo();

}  // namespace Velmora
