#pragma once

#include <optional>
#include <string>

namespace Tilvane {

namespace Config {
struct OfferData;
struct RemoteConfigs;
struct ShopConfigElement;
}  // namespace Config

// What a purchase brings. Sellers show it, PurchaseService grants it and the confirmation lists it.
struct PurchaseContents {
  int count = 0;  // colour hints
  int categoryHints = 0;
  int currencyNum = 0;
  int noAdsDays = 0;

  bool operator==(const PurchaseContents&) const = default;
};

// The places of sale. That of an offer is the name of its type.
namespace PurchasePlace {
inline constexpr const char* Shop = "Shop";
inline constexpr const char* Renewal = "ExpirationPopup";
inline constexpr const char* NoAdsPack = "NoAdsPack";
}  // namespace PurchasePlace

// The shop sells no category hints, a starter pack no days, and the no-ads pack only hints and days.
PurchaseContents ContentsOf(const Config::ShopConfigElement& element);
PurchaseContents ContentsOf(const Config::OfferData& offer);
std::optional<PurchaseContents> FindContents(const Config::RemoteConfigs& configs, const std::string& place,
                                             const std::string& productId);

}  // namespace Tilvane
