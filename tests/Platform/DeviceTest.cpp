/*
 * Checks what the game learns from a Linux device: its network, language, uptime and boot id, and
 * the answers given for a feature it lacks. The network tests build the linked list of getifaddrs
 * by hand and write route tables into a temporary folder, so they do not depend on the machine.
 * The language test changes the environment of the process, and the uptime test reads the real
 * kernel files.
 */
#include <arpa/inet.h>
#include <fstream>
#include <gtest/gtest.h>
#include <ifaddrs.h>
#include <net/if.h>

#include "Platform/AppIconChangerExample.h"
#include "Platform/Device.h"
#include "Platform/UptimeProvider.h"
#include "Support/ConsoleLines.h"
#include "Support/TemporaryFolder.h"

namespace Velmora {
namespace {

using enum NetworkReachability;

// One hand-made entry of the interface list. The entry points into the name and address beside it,
// so an object must stay where it was built and must outlive any list it is linked into.
struct Interface {
  Interface(std::string interfaceName, const char* ip, unsigned flags = IFF_UP | IFF_RUNNING)
      : name(std::move(interfaceName)) {
    entry.ifa_name = name.data();
    entry.ifa_flags = flags;
    // inet_pton returns 1 only for a text of the given family, so at most one of these two lines
    // sets the address. An empty text fits neither and leaves it null, like an interface without
    // an address.
    if (inet_pton(AF_INET, ip, &v4.sin_addr) == 1) entry.ifa_addr = reinterpret_cast<sockaddr*>(&v4);
    if (inet_pton(AF_INET6, ip, &v6.sin6_addr) == 1) entry.ifa_addr = reinterpret_cast<sockaddr*>(&v6);
  }
  // No routes are given, so the interfaces alone decide.
  NetworkReachability Reachability() const { return ReachabilityOf(&entry, {}); }

  std::string name;
  sockaddr_in v4{.sin_family = AF_INET};
  sockaddr_in6 v6{.sin6_family = AF_INET6};
  ifaddrs entry{};
};

TEST(DeviceTest, OnlyAWorkingInterfaceWithARoutableAddressIsANetwork) {
  EXPECT_EQ(Interface("wlan0", "192.168.1.5").Reachability(), ViaLocalAreaNetwork);
  EXPECT_EQ(Interface("eth0", "2001:db8::5").Reachability(), ViaLocalAreaNetwork);
  EXPECT_EQ(Interface("lo", "127.0.0.1", IFF_UP | IFF_RUNNING | IFF_LOOPBACK).Reachability(), NotReachable);
  // Up but not running, as with a cable that is not plugged in.
  EXPECT_EQ(Interface("eth0", "10.0.0.2", IFF_UP).Reachability(), NotReachable);
  // Addresses starting with 169.254, like those with fe80 below, are valid only on the local link
  // and lead to no network beyond it.
  EXPECT_EQ(Interface("eth0", "169.254.3.4").Reachability(), NotReachable);
  EXPECT_EQ(Interface("eth0", "fe80::1").Reachability(), NotReachable);
  EXPECT_EQ(Interface("tun0", "").Reachability(), NotReachable);
}

TEST(DeviceTest, WiFiIsPreferredToMobileData) {
  Interface modem("wwan0", "10.1.2.3"), wifi("wlan0", "192.168.1.5");
  EXPECT_EQ(modem.Reachability(), ViaCarrierDataNetwork);
  // The modem stays first in the list, so the result has to come from a preference and not from
  // the order.
  modem.entry.ifa_next = &wifi.entry;
  EXPECT_EQ(modem.Reachability(), ViaLocalAreaNetwork);
}

TEST(DeviceTest, OnlyAnInterfaceWithADefaultRouteIsANetwork) {
  const TemporaryFolder proc;
  const std::string ipv4 = proc.path / "route", ipv6 = proc.path / "ipv6_route";
  // Neither table exists yet, which must be told apart from tables without a default route.
  EXPECT_EQ(DefaultRoutes(ipv4, ipv6), std::nullopt);
  // Only the line of wlan0 has both a destination and a mask of zero, which makes it a default
  // route.
  std::ofstream(ipv4) << "Iface Destination Gateway Flags RefCnt Use Metric Mask MTU Window IRTT\n"
                         "wlan0 00000000 0101A8C0 0003 0 0 600 00000000 0 0 0\n"
                         "docker0 000011AC 00000000 0001 0 0 0 0000FFFF 0 0 0\n";
  const std::string zero(32, '0');
  const auto route = [&](const char* prefix, const char* flags, const char* name) {
    return zero + " " + prefix + " " + zero + " 00 " + zero + " 00000400 00000002 00000000 " + flags + " " +
           name + "\n";
  };
  // A prefix length of 00 marks a default route, so virbr0 with 40 is none. The line of lo has 00
  // as well, but must be left out all the same.
  std::ofstream(ipv6) << route("00", "00000003", "eth0") + route("40", "00000001", "virbr0") +
                             route("00", "00200200", "lo");
  const auto routes = DefaultRoutes(ipv4, ipv6);
  EXPECT_EQ(routes, (std::set<std::string>{"eth0", "wlan0"}));

  Interface bridge("docker0", "172.17.0.1"), modem("wwan0", "10.1.2.3");
  EXPECT_EQ(ReachabilityOf(&bridge.entry, routes), NotReachable);
  // Without the routes the bridge would count as a local network and win over the modem. As only
  // wwan0 has a default route, the modem decides.
  bridge.entry.ifa_next = &modem.entry;
  EXPECT_EQ(ReachabilityOf(&bridge.entry, std::set<std::string>{"wwan0"}), ViaCarrierDataNetwork);
}

TEST(DeviceTest, ChineseReadersAreToldApart) {
  // Taiwan and Hong Kong read traditional characters and mainland China simplified ones, so the
  // language code zh is not enough. The C locale names no language.
  const std::pair<const char*, const char*> cases[] = {{"zh_TW.UTF-8", "ChineseTraditional"},
                                                       {"zh_HK", "ChineseTraditional"},
                                                       {"zh_CN.UTF-8", "ChineseSimplified"},
                                                       {"pt_BR.UTF-8", "Portuguese"},
                                                       {"C.UTF-8", "Unknown"}};
  // LC_ALL overrides the other locale variables, so the settings of the machine do not matter. It
  // is removed after the loop to keep it from later tests.
  for (const auto& [locale, name] : cases) {
    ::setenv("LC_ALL", locale, 1);
    EXPECT_EQ(Device().LanguageName(), name);
  }
  ::unsetenv("LC_ALL");
}

TEST(DeviceTest, UptimeAndBootIdAreTheKernels) {
  double uptime = 0;
  std::ifstream("/proc/uptime") >> uptime;
  // The two readings are taken one after the other, hence the tolerance of five seconds.
  EXPECT_NEAR(AndroidUptimeProvider().GetTime(), uptime, 5);
  // The kernel gives the boot id as a UUID: 32 hexadecimal digits and 4 hyphens.
  EXPECT_EQ(AndroidUptimeProvider().GetBootId().size(), 36);
}

TEST(DeviceTest, AlternateIconsAreReportedAsUnsupported) {
  ConsoleLines console;
  EXPECT_FALSE(AppIconChangerExample::SupportsAlternateIcons());
  // Has no effect but its line in the log, so the name read next is still empty. Each of the three
  // calls logs one line, in the order of the calls.
  AppIconChangerExample::SetAlternateIconName("winter");
  EXPECT_EQ(AppIconChangerExample::AlternateIconName(), "");
  EXPECT_EQ(console.Take(),
            "SupportsAlternateIcons is not supported on this device.\n"
            "SetAlternateIconName is not supported on this device.\n"
            "AlternateIconName is not supported on this device.\n");
}

}  // namespace
}  // namespace Velmora
