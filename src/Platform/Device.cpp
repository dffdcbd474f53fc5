#include "Platform/Device.h"

#include <cstdlib>
#include <ifaddrs.h>
#include <string_view>

namespace Velmora {

std::string Device::Language() const {
  for (const char* name : {"LC_ALL", "LC_MESSAGES", "LANG"}) {
    const char* locale = std::getenv(name);
    if (!locale || !*locale) continue;
    const std::string_view language =
        std::string_view(locale).substr(0, std::string_view(locale).find_first_of("_.@"));
    return language == "C" || language == "POSIX" ? "" : std::string(language);
  }
  return {};
}

NetworkReachability Device::Reachability() const {
  ifaddrs* interfaces = nullptr;
  // Where the system hides its interfaces, requests are worth a try.
  if (getifaddrs(&interfaces) != 0) return NetworkReachability::ViaLocalAreaNetwork;
  const NetworkReachability reachability = ReachabilityOf(interfaces);
  freeifaddrs(interfaces);
  return reachability;
}

}  // namespace Velmora
