#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace Velmora {

// The kinds of destination, as flags.
enum class AnalyticsType {
  Firebase = 1,
  Appsflyer = 2,
  Facebook = 4,
  InHouse = 8,
  All = Firebase | Appsflyer,  // only these two, as configurations expect
  AllPossible = 15
};

constexpr AnalyticsType operator|(AnalyticsType a, AnalyticsType b) {
  return AnalyticsType{std::to_underlying(a) | std::to_underlying(b)};
}
constexpr AnalyticsType Without(AnalyticsType mask, AnalyticsType kinds) {
  return AnalyticsType{std::to_underlying(mask) & ~std::to_underlying(kinds)};
}
constexpr bool Contains(AnalyticsType mask, AnalyticsType kinds) { return (mask | kinds) == mask; }

// The lowest bit first.
std::vector<AnalyticsType> GetIndividualFlags(AnalyticsType mask);

// "Firebase | InHouse"
std::string ToFriendlyString(AnalyticsType mask);

// Parses "InHouse", "Firebase, Facebook" or "9". Names are case-sensitive.
std::optional<AnalyticsType> ParseAnalyticsType(std::string_view text);

}  // namespace Velmora
