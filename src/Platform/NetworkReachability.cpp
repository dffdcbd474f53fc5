#include "Platform/NetworkReachability.h"

#include <ifaddrs.h>
#include <net/if.h>
#include <netinet/in.h>
#include <string_view>

namespace Velmora {

namespace {

// An interface gives itself a link-local address even when no network answers.
bool IsRoutable(const sockaddr* address) {
  if (!address) return false;
  if (address->sa_family == AF_INET) {
    constexpr unsigned LinkLocalPrefix = 169 << 8 | 254;
    return ntohl(reinterpret_cast<const sockaddr_in*>(address)->sin_addr.s_addr) >> 16 != LinkLocalPrefix;
  }
  return address->sa_family == AF_INET6 &&
         !IN6_IS_ADDR_LINKLOCAL(&reinterpret_cast<const sockaddr_in6*>(address)->sin6_addr);
}

bool IsConnected(const ifaddrs& interface) {
  constexpr unsigned Working = IFF_UP | IFF_RUNNING;
  return (interface.ifa_flags & (Working | IFF_LOOPBACK)) == Working && IsRoutable(interface.ifa_addr);
}

bool IsModem(std::string_view name) { return name.starts_with("ww") || name.starts_with("rmnet"); }

}  // namespace

NetworkReachability ReachabilityOf(const ifaddrs* interfaces) {
  auto best = NetworkReachability::NotReachable;
  for (const ifaddrs* interface = interfaces; interface; interface = interface->ifa_next) {
    if (!IsConnected(*interface)) continue;
    if (!IsModem(interface->ifa_name)) return NetworkReachability::ViaLocalAreaNetwork;
    best = NetworkReachability::ViaCarrierDataNetwork;
  }
  return best;
}

}  // namespace Velmora
