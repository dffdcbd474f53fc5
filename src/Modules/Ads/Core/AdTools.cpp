/*
 * Small helpers that contain exceptions, format prices and match network names.
 */
#include "Modules/Ads/Core/AdTools.h"

#include <algorithm>
#include <charconv>

#include "Engine/Core/Console.h"
#include "Engine/Text/LetterCase.h"

namespace Velmora {

void Guarded(std::string_view what, const std::function<void()>& call) {
  try {
    call();
  } catch (...) {
    Engine::Console::WriteException(std::string(what) + " has failed", std::current_exception());
  }
}

std::string PriceToText(double price) {
  char digits[32];
  // to_chars ignores the locale, so the decimal point is never a comma. A small price gets an
  // exponent: 0.0000012 gives 1.2e-06, and then 1.2E-06.
  std::string text(digits,
                   std::to_chars(digits, std::end(digits), price, std::chars_format::general, 15).ptr);
  std::ranges::replace(text, 'e', 'E');
  return text;
}

bool IsExcludedNetwork(std::string_view network, std::span<const std::string> excludedNetworks) {
  const auto isNetwork = [&](std::string_view name) { return Engine::EqualsIgnoringCase(name, network); };
  // Whole names are compared: "meta" matches, but a longer name that contains it doesn't.
  return isNetwork("Facebook") || isNetwork("Meta") || std::ranges::any_of(excludedNetworks, isNetwork);
}

}  // namespace Velmora
