/*
 * Builds the BuildInfo from the build's macros on first use.
 */
#include "Platform/BuildInfo.h"

namespace Velmora {

const BuildInfo& LoadBuildInfo() {
  static const BuildInfo info{TILVANE_VERSION, TILVANE_BUILD_NUMBER, TILVANE_PLATFORM};
  return info;
}

}  // namespace Velmora
