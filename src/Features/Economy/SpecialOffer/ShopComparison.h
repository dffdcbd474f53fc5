#pragma once

#include <optional>
#include <string>

#include "Features/Common/Config/ConfigProviders.h"
#include "Features/Economy/Currency/CurrencyService.h"
#include "Platform/Store.h"

namespace Tilvane {

struct PurchaseContents;

struct Discount {
  std::string previousPrice;  // as shown: "$5.12"
  int percent = 0;
};

// Compares an offer with what its contents cost in the shop: coins for money, and hints for coins.
struct ShopComparison {
  const ShopConfigProvider& shop;
  const CurrencyDataConfigProvider& coinPrices;
  const CurrencyService& currency;
  const Velmora::IStore& store;

  // Empty when the shop doesn't sell all of it, or not for more.
  std::optional<Discount> DiscountOn(const std::string& productId, const PurchaseContents& contents) const;

 private:
  double PriceOfCoins(double amount) const;  // 0 when the shop sells none
};

// The price written as the store writes that of the product. Empty when the store's text can't be read.
std::string FormatPriceLike(const Velmora::InAppItem& product, double price);

}  // namespace Tilvane
