#pragma once

#include <optional>
#include <set>
#include <string>

struct ifaddrs;

namespace Velmora {

enum class NetworkReachability { NotReachable, ViaCarrierDataNetwork, ViaLocalAreaNetwork };

// The interfaces that lead to the rest of the world, from the kernel's tables of routes for IPv4 and IPv6.
// Nothing where the system hides the tables, as phones do.
std::optional<std::set<std::string>> DefaultRoutes(const std::string& ipv4Table,
                                                   const std::string& ipv6Table);

// The best connection in a list of network interfaces, as getifaddrs returns it. An interface without a
// default route, like the bridge to a virtual machine, is none.
NetworkReachability ReachabilityOf(const ifaddrs* interfaces,
                                   const std::optional<std::set<std::string>>& defaultRoutes);

}  // namespace Velmora
