#pragma once

struct ifaddrs;

namespace Velmora {

enum class NetworkReachability { NotReachable, ViaCarrierDataNetwork, ViaLocalAreaNetwork };

// The best connection in a list of network interfaces, as getifaddrs returns it.
NetworkReachability ReachabilityOf(const ifaddrs* interfaces);

}  // namespace Velmora
