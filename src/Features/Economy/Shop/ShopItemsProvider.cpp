/*
 * Joins the configured shop elements with the store's products into a list, and hands out copies
 * of it. The list is empty until Initialize has run. Prices and pictures are copied then, so a
 * later change in the store shows only after another Initialize.
 */
#include "Features/Economy/Shop/ShopItemsProvider.h"

#include "Features/Common/Logging/Logger.h"

namespace Tilvane {

using enum InappsItemCategory;

void ShopItemsProvider::Initialize(std::span<const Config::ShopConfigElement> elements) {
  // A repeated call replaces the list instead of adding to it.
  _items.clear();
  for (const auto& element : elements) {
    const Velmora::InAppItem* product = _store.FindProduct(element.productId);
    if (!product || GetItemType(element) == Undefined) {
      Logger().Error("Invalid InApp {0}", element.productId);
      continue;
    }
    // An element without a title gets the general text for hints, while an empty description stays
    // empty.
    _items.push_back({.id = element.productId,
                      .picture = product->picture,
                      .price = product->price,
                      .currency = product->priceCurrencyCode,
                      .isBestDeal = element.bestDeal,
                      .isPopularDeal = element.popularDeal,
                      .extraPercent = element.extra,
                      .contents = ContentsOf(element),
                      .titleKey = element.titleText.empty() ? "Shop_Hints_Description" : element.titleText,
                      .descriptionKey = element.descText,
                      .renewItem = element.renewItem,
                      .itemType = GetItemType(element)});
  }
}

std::vector<InAppItemData> ShopItemsProvider::GetShopItems(bool onlyAvailable) const {
  std::vector<InAppItemData> items = _items;
  // Tested at each call and applied to a copy, so the hidden items return once the period is over.
  if (onlyAvailable && _noAds.IsActive()) {
    std::erase_if(items, [](const auto& item) { return item.itemType == NoAds || item.itemType == Pack; });
  }
  return items;
}

// The first test that holds decides. An element with days and coins that doesn't count as a pack
// is therefore typed NoAds.
InappsItemCategory ShopItemsProvider::GetItemType(const Config::ShopConfigElement& element) {
  if (element.IsPack()) return Pack;
  if (element.HasHints()) return Hints;
  if (element.HasNoAds()) return NoAds;
  return element.HasCurrency() ? Currency : Undefined;
}

}  // namespace Tilvane
