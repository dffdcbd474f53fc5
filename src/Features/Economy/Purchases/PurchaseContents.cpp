/*
 * Turns shop elements and special offers from the configuration into PurchaseContents, and finds
 * the contents again from a place and a product id. Shop items are searched before offers, and the
 * first match wins.
 */
#include "Features/Economy/Purchases/PurchaseContents.h"

#include <algorithm>

#include "Features/Common/Config/RemoteConfigs.h"

namespace Tilvane {

namespace {
// Keeps negative amounts out of the contents: -5 becomes 0, while 5 stays 5.
int Amount(int configured) { return std::max(configured, 0); }
}  // namespace

PurchaseContents ContentsOf(const Config::ShopConfigElement& element) {
  return {.count = Amount(element.count),
          .currencyNum = Amount(element.currencyNum),
          .noAdsDays = Amount(element.noAdsDays)};
}

PurchaseContents ContentsOf(const Config::OfferData& offer) {
  if (offer.offerId == PurchasePlace::NoAdsPack)
    return {.count = Amount(offer.count), .noAdsDays = Amount(offer.noAdsDays)};
  return {.count = Amount(offer.count),
          .categoryHints = Amount(offer.categoryHints),
          .currencyNum = Amount(offer.currency)};
}

std::optional<PurchaseContents> FindContents(const Config::RemoteConfigs& configs, const std::string& place,
                                             const std::string& productId) {
  // A renewal may be sold from either list, as a shop element with days without ads or as the
  // no-ads pack. For another place, an offer's id must equal the place itself.
  const bool isRenewal = place == PurchasePlace::Renewal;
  for (const auto& element : configs.shopData.shopItems) {
    const bool isSoldThere = place == PurchasePlace::Shop || (isRenewal && element.HasNoAds());
    if (isSoldThere && element.productId == productId) return ContentsOf(element);
  }
  for (const auto& offer : configs.specialOfferData.offersData) {
    const bool isSoldThere = offer.offerId == (isRenewal ? PurchasePlace::NoAdsPack : place);
    if (isSoldThere && offer.productId == productId) return ContentsOf(offer);
  }
  // Empty when the product isn't sold at that place; PurchaseService then grants nothing and logs
  // a warning.
  return {};
}

}  // namespace Tilvane
