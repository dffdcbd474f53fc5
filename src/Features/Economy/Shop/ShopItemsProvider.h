#pragma once

#include <span>

#include "Features/Common/Config/Sections/Shop.h"
#include "Features/Economy/NoAds/NoAdsPersistent.h"
#include "Features/Economy/Purchases/InAppItemData.h"
#include "Platform/Store.h"

namespace Tilvane {

// The shop's catalogue: the configured items with the store's prices.
class ShopItemsProvider {
 public:
  ShopItemsProvider(const Velmora::IStore& store, const INoAdsPersistentReadonly& noAds)
      : _store(store), _noAds(noAds) {}

  // An element that is empty or unknown to the store is logged and left out.
  void Initialize(std::span<const Config::ShopConfigElement> elements);

  // No days without ads are available while a period is active.
  std::vector<InAppItemData> GetShopItems(bool onlyAvailable) const;

  static InappsItemCategory GetItemType(const Config::ShopConfigElement& element);  // Undefined when empty

 private:
  const Velmora::IStore& _store;
  const INoAdsPersistentReadonly& _noAds;
  std::vector<InAppItemData> _items;
};

}  // namespace Tilvane
