/*
 * Decides whether an address may leave the game, then hands it to the platform's Launch and logs
 * the outcome. Open is the only way to Launch, so a derived class gets addresses that have passed
 * the check.
 */
#include "Platform/AddressOpener.h"

#include <algorithm>
#include <array>
#include <string_view>

#include "Engine/Core/Console.h"
#include "Platform/Programs.h"

namespace Velmora {

namespace {

constexpr std::array<std::string_view, 5> Schemes{"http://", "https://", "mailto:", "market://",
                                                  "itms-apps://"};

bool IsAllowed(std::string_view address) {
  const auto hasScheme = [&](std::string_view scheme) {
    return std::ranges::equal(address.substr(0, scheme.size()), scheme, {},
                              [](unsigned char letter) { return std::tolower(letter); });
  };
  return std::ranges::any_of(Schemes, hasScheme) &&
         std::ranges::none_of(address, [](unsigned char letter) { return std::iscntrl(letter); });
}

}  // namespace

bool AddressOpener::Open(const std::string& address) {
  using enum Engine::ConsoleLevel;
  // The query stays out of the log: that of a mail draft holds the player's data.
  const std::string logged = address.substr(0, address.find_first_of("?\r\n"));
  // The check covers the full address, including a query that the log omits.
  if (!IsAllowed(address)) {
    Engine::Console::Write(Error, "This kind of address is not opened: " + logged);
    return false;
  }
  const bool isOpened = Launch(address);
  Engine::Console::Write(isOpened ? Message : Warning,
                         (isOpened ? "Opening " : "No program opens ") + logged);
  return isOpened;
}

bool DesktopAddressOpener::Launch(const std::string& address) { return StartProgram({"xdg-open", address}); }

}  // namespace Velmora
