/*
 * Works out the kind of network from a list of interfaces and the kernel's routing tables.
 * DefaultRoutes collects the names of the interfaces that have a default route, and ReachabilityOf
 * looks for a working interface among them, preferring one that is no modem. Both use only what
 * they are given, so they can also be run on made-up tables and lists.
 */
#include "Platform/NetworkReachability.h"

#include <cstdlib>
#include <fstream>
#include <ifaddrs.h>
#include <iterator>
#include <net/if.h>
#include <net/route.h>
#include <netinet/in.h>
#include <sstream>
#include <string_view>
#include <vector>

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
  // One comparison for three conditions: both working bits must be set and the loopback bit clear.
  return (interface.ifa_flags & (Working | IFF_LOOPBACK)) == Working && IsRoutable(interface.ifa_addr);
}

bool IsModem(std::string_view name) { return name.starts_with("ww") || name.starts_with("rmnet"); }

// Where a table of routes has what is needed.
struct Columns {
  std::size_t target, prefix, flags, name;
};
// Counted from 0. For IPv4 the prefix is a mask, for IPv6 a length; both are zero in a default
// route.
constexpr Columns Ipv4{1, 7, 3, 0}, Ipv6{0, 1, 8, 9};

void AddDefaultRoutes(std::istream& table, const Columns& column, std::set<std::string>& interfaces) {
  const auto isZero = [](const std::string& digits) { return digits.find_first_not_of('0') == digits.npos; };
  for (std::string line; std::getline(table, line);) {
    std::istringstream text(line);
    const std::vector<std::string> words{std::istream_iterator<std::string>(text), {}};
    // The highest column is 9, so a line needs ten words. The heading of the IPv4 table drops out
    // too, as its words aren't zeros.
    if (words.size() < 10 || !isZero(words[column.target]) || !isZero(words[column.prefix])) continue;
    if (std::strtoul(words[column.flags].c_str(), nullptr, 16) & RTF_UP)
      interfaces.insert(words[column.name]);
  }
}

}  // namespace

std::optional<std::set<std::string>> DefaultRoutes(const std::string& ipv4Table,
                                                   const std::string& ipv6Table) {
  std::ifstream ipv4(ipv4Table), ipv6(ipv6Table);
  // No value means that routes are unknown and aren't checked; an empty set means that no
  // interface leads out. A single missing table just adds no lines.
  if (!ipv4 && !ipv6) return {};
  std::set<std::string> interfaces;
  AddDefaultRoutes(ipv4, Ipv4, interfaces);
  AddDefaultRoutes(ipv6, Ipv6, interfaces);
  return interfaces;
}

NetworkReachability ReachabilityOf(const ifaddrs* interfaces,
                                   const std::optional<std::set<std::string>>& defaultRoutes) {
  auto best = NetworkReachability::NotReachable;
  for (const ifaddrs* interface = interfaces; interface; interface = interface->ifa_next) {
    if (!IsConnected(*interface) || (defaultRoutes && !defaultRoutes->contains(interface->ifa_name)))
      continue;
    // Nothing ranks higher, so the search ends here. A modem is only remembered, since a better
    // interface may follow.
    if (!IsModem(interface->ifa_name)) return NetworkReachability::ViaLocalAreaNetwork;
    best = NetworkReachability::ViaCarrierDataNetwork;
  }
  return best;
}

}  // namespace Velmora
