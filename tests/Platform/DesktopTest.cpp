#include <fstream>
#include <gtest/gtest.h>

#include "Engine/Core/Files.h"
#include "Platform/AddressOpener.h"
#include "Platform/DesktopNotificationCenter.h"
#include "Support/ConsoleLines.h"
#include "Support/TemporaryFolder.h"

namespace Velmora {
namespace {

using namespace std::chrono_literals;

// Puts programs on the PATH that only write down their arguments.
class DesktopTest : public testing::Test {
 protected:
  DesktopTest() { setenv("PATH", folder.path.c_str(), 1); }
  ~DesktopTest() override { setenv("PATH", path.c_str(), 1); }

  void Install(const std::string& program) {
    std::ofstream(folder.path / program) << "#!/bin/sh\nprintf '[%s]' \"$@\" >> " << folder.path / "calls";
    std::filesystem::permissions(folder.path / program, std::filesystem::perms::owner_all);
  }
  std::string WaitForCall() {
    for (int i = 0; i < 500; ++i, std::this_thread::sleep_for(10ms)) {
      if (const auto calls = Engine::ReadFile(folder.path / "calls"); calls && !calls->empty()) return *calls;
    }
    return "";
  }

  const std::string path = std::getenv("PATH");
  TemporaryFolder folder;
};

TEST_F(DesktopTest, OnlyWebMailAndStoreAddressesAreOpened) {
  AddressOpener opener;
  for (const char* address :
       {"https://a.test/b", "HTTP://a.test", "mailto:a@b.test", "market://details?id=a"}) {
    EXPECT_TRUE(opener.Open(address)) << address;
  }
  for (const char* address : {"", "file:///etc/passwd", "/bin/sh", "--help", " https://a", "https://a\nb"}) {
    EXPECT_FALSE(opener.Open(address)) << address;
  }
  ConsoleLines console;
  opener.Open("mailto:a@b.test?body=private");
  EXPECT_EQ(console.Take(), "Opening mailto:a@b.test\n");
}

TEST_F(DesktopTest, AnAddressIsOneArgumentThatNoShellReads) {
  const std::string address = "https://a.test/$(echo b); c 'd'";
  EXPECT_FALSE(DesktopAddressOpener().Open(address));
  Install("xdg-open");
  EXPECT_TRUE(DesktopAddressOpener().Open(address));
  EXPECT_EQ(WaitForCall(), "[" + address + "]");
}

TEST_F(DesktopTest, ANotificationIsShownWhenItIsDueUnlessItWasCancelled) {
  Install("notify-send");
  DesktopNotificationCenter center;
  center.Cancel(center.Send({.title = "Cancelled", .delay = 1h}, ""));
  center.Send({.title = "Later", .delay = 1h}, "");
  center.Send({.title = "Title", .text = "-Text", .delay = 50ms}, "");
  EXPECT_EQ(WaitForCall(), "[--][Title][-Text]");
}

}  // namespace
}  // namespace Velmora
