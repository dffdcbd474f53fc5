#pragma once

#include <string>
#include <vector>

#include "Engine/Core/Signal.h"
#include "Features/Economy/Purchases/PurchaseContents.h"

namespace Tilvane {

enum class InappsItemCategory { Undefined, Hints, NoAds, Pack, Currency, CurrencyStarterPack };

// One thing for sale, as screens and popups see it.
struct InAppItemData {
  std::string id;       // of the product
  std::string picture;  // of a pile of coins
  std::string price;
  std::string currency;  // ISO code
  bool isBestDeal = false;
  bool isPopularDeal = false;
  int extraPercent = 0;
  PurchaseContents contents;
  std::string titleKey, descriptionKey;
  std::string renewItem;  // the product to offer when its days are over
  InappsItemCategory itemType = InappsItemCategory::Undefined;

  bool HasRenewItem() const { return !renewItem.empty(); }
};

// Whoever sells days without ads appends those items to the list.
class INoAdsShopLink {
 public:
  INoAdsShopLink() = default;  // not an aggregate, which the container would fill with services

  Engine::Signal<std::vector<InAppItemData>&> RequestNoAdsShopList;
};

}  // namespace Tilvane
