#pragma once

#include <functional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace Velmora {

inline constexpr const char* ADPlatform = "AppLovin";
inline constexpr const char* UsdCurrencyId = "USD";

// Runs a call into a partner or a destination. What it throws goes to the game's log, so that it stops nobody
// else.
void Guarded(std::string_view what, const std::function<void()>& call);

// A price as servers and partners expect it: 15 significant digits at most, and a decimal point in every
// language.
std::string PriceToText(double price);

// Whether the network is in the list or is one that is always excluded. Letter case is ignored.
bool IsExcludedNetwork(std::string_view network, std::span<const std::string> excludedNetworks);

}  // namespace Velmora
