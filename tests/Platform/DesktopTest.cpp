/*
 * Checks how addresses and notifications are handed to the programs of a Linux desktop.
 * FakePrograms hides the real programs and puts scripts in their place, which record each argument
 * in brackets, so a test can compare exactly what was passed. A program's own name is not
 * recorded. What is not installed in a test cannot be started by it.
 */
#include <gmock/gmock.h>

#include "Platform/AddressOpener.h"
#include "Platform/DesktopNotificationCenter.h"
#include "Support/ConsoleLines.h"
#include "Support/FakePrograms.h"

namespace Velmora {
namespace {

using namespace std::chrono_literals;

struct DesktopTest : testing::Test {
  FakePrograms programs{FakePrograms::Others::Hidden};
};

TEST_F(DesktopTest, OnlyWebMailAndStoreAddressesAreOpened) {
  AddressOpener opener;
  for (const char* address :
       {"https://a.test/b", "HTTP://a.test", "mailto:a@b.test", "market://details?id=a"}) {
    EXPECT_TRUE(opener.Open(address)) << address;
  }
  // Refused are an empty text, a file, a path, something that looks like an option, and web
  // addresses with a leading space or a line break inside.
  for (const char* address : {"", "file:///etc/passwd", "/bin/sh", "--help", " https://a", "https://a\nb"}) {
    EXPECT_FALSE(opener.Open(address)) << address;
  }
  ConsoleLines console;
  opener.Open("mailto:a@b.test?body=private");
  // The log leaves out what follows the question mark, as it may hold the player's own words.
  EXPECT_EQ(console.Take(), "Opening mailto:a@b.test\n");
}

TEST_F(DesktopTest, AnAddressIsOneArgumentThatNoShellReads) {
  // Has a command substitution, a semicolon, spaces and quotes. A shell would act on them, but
  // here a single pair of brackets must hold the whole address unchanged.
  const std::string address = "https://a.test/$(echo b); c 'd'";
  EXPECT_FALSE(DesktopAddressOpener().Open(address));
  programs.Install("xdg-open");
  EXPECT_TRUE(DesktopAddressOpener().Open(address));
  EXPECT_EQ(programs.WaitForCall(), "[" + address + "]");
}

TEST_F(DesktopTest, ANotificationIsShownWhenItIsDueUnlessItWasCancelled) {
  programs.Install("notify-send");
  DesktopNotificationCenter center({.iconFolder = "/icons"});
  // Send returns the id that Cancel takes.
  center.Cancel(center.Send({.title = "Cancelled", .delay = 1h}, ""));
  center.Send({.title = "Later", .delay = 1h}, "");
  center.Send({.title = "Title", .text = "-Text", .delay = 50ms, .largeIcon = "tile"}, "");
  // Neither of the one hour notifications may be shown. The -- ends the options, so that the text
  // -Text is not taken for one.
  EXPECT_EQ(programs.WaitForCall(), "[--icon=/icons/tile.png][--][Title][-Text]");
}

TEST_F(DesktopTest, SystemdShowsANotificationAfterTheGameHasEndedAndAClickOpensTheGame) {
  // Shows it at once, and the player clicks on it.
  programs.Install("systemd-run", R"sh(PATH=$PATH:/usr/bin:/bin
    while [ "$1" != -- ]; do shift; done; shift
    for argument; do shift; set -- "$@" "$(printf %s "$argument" | sed 's/[$][$]/$/g')"; done
    "$@")sh");
  // Prints the name of the default action, as notify-send does when the player clicks on a
  // notification.
  programs.Install("notify-send", "echo default");
  programs.Install("tilvane");
  std::optional<DesktopNotificationCenter> center(
      DesktopNotificationCenter::Setup{.iconFolder = "/icons",
                                       .openGame = {"tilvane", "--from-notification"},
                                       .wasOpenedFromNotification = true});
  EXPECT_TRUE(center->WasOpenedFromNotification());
  // Systemd expands dollar signs in a command, so they have to be doubled on the way. The script
  // above undoes that, and the title and text must arrive as they were written here.
  center->Send({.title = "$HOME, \"sweet\" home", .text = "-$(Text)", .delay = 1h, .largeIcon = "tile"}, "");
  EXPECT_FALSE(center->WasOpenedFromNotification());
  // The center is gone before the calls are read, as it would be after the end of the game.
  center.reset();
  const std::string calls = programs.Calls();
  // After the @ comes a time in seconds since 1970.
  EXPECT_THAT(calls, testing::StartsWith("[--user][--collect][--unit=tilvane-reminder-1][--on-calendar=@"));
  EXPECT_THAT(calls,
              testing::HasSubstr("[--app-name=Tilvane][--icon=/icons/tile.png][--action=default=Tilvane]"
                                 "[--][$HOME, \"sweet\" home][-$(Text)]"));
  // The flag stands twice: first among the arguments that follow [--][tilvane], then as the one
  // argument that the started game itself received.
  EXPECT_THAT(calls, testing::EndsWith("[--][tilvane][--from-notification][--from-notification]"));

  programs.ForgetCalls();
  programs.Install("systemctl");
  // A new center knows nothing of what the old one sent, so it stops the reminders by the pattern
  // of their names, both the timers and the services.
  DesktopNotificationCenter({}).CancelAll();
  EXPECT_EQ(programs.WaitForCall(), "[--user][stop][tilvane-reminder-*.timer][tilvane-reminder-*.service]");
}

}  // namespace
}  // namespace Velmora
