/*
 * Works out what an offer's contents would cost in the shop and the discount that follows.
 * DiscountOn turns hints into coins, PriceOfCoins turns coins into money, and FormatPriceLike
 * writes the result in the style of the store's own price text. A zero price or an empty text from
 * these two means no discount.
 */
#include "Features/Economy/SpecialOffer/ShopComparison.h"

#include <cmath>
#include <map>

#include "Features/Economy/Purchases/PurchaseContents.h"

namespace Tilvane {

std::optional<Discount> ShopComparison::DiscountOn(const std::string& productId,
                                                   const PurchaseContents& contents) const {
  const Velmora::InAppItem* product = store.FindProduct(productId);
  if (!product || contents.noAdsDays > 0 || !currency.IsEnabled() || !shop.Config().enabled) return {};
  const double coins =
      contents.currencyNum +
      1.0 * contents.count * coinPrices.GetSinkNumber(CurrencySinkPreset::HintDefault) +
      1.0 * contents.categoryHints * coinPrices.GetSinkNumber(CurrencySinkPreset::HintCategory);
  const double price = PriceOfCoins(coins);
  // The cast cuts the fraction off: 1.99 against 5.12 saves 61.1 percent and gives 61.
  const int percent = price > 0 ? static_cast<int>(100 * (1 - product->priceValue / price)) : 0;
  std::string text = FormatPriceLike(*product, price);
  if (percent <= 0 || text.empty()) return {};
  return Discount{std::move(text), percent};
}

// Larger packs are cheaper by the coin, so the rate is that of the largest pack within the amount. Nobody
// pays more than for a pack that holds it all.
double ShopComparison::PriceOfCoins(double amount) const {
  std::map<double, double> packs;  // prices by the number of coins
  for (const auto& element : shop.Config().shopItems) {
    const Velmora::InAppItem* pack = store.FindProduct(element.productId);
    if (pack && ContentsOf(element) == PurchaseContents{.currencyNum = element.currencyNum})
      packs[element.currencyNum] = pack->priceValue;
  }
  // A pack of no coins would make the rate below a division by zero.
  packs.erase(0);
  if (packs.empty()) return 0;
  const auto larger = packs.upper_bound(amount);
  // With 1000 coins for 2 and 5000 for 8, 3000 coins cost 6 at the smaller pack's rate; 4500 would
  // cost 9, so the loop caps them at 8. An amount below all packs uses the smallest one's rate.
  const auto pack = larger == packs.begin() ? larger : std::prev(larger);
  double price = pack->second * amount / pack->first;
  for (const auto& [coins, packPrice] : std::ranges::subrange(larger, packs.end()))
    price = std::min(price, packPrice);
  return price;
}

std::string FormatPriceLike(const Velmora::InAppItem& product, double price) {
  constexpr std::string_view Digits = "0123456789";
  const std::string& text = product.price;
  const std::size_t begin = text.find_first_of(Digits);
  if (begin == std::string::npos) return {};
  const std::size_t end = text.find_last_of(Digits) + 1;
  std::string digits = text.substr(begin, end - begin);
  std::erase_if(digits, [&](char letter) { return !Digits.contains(letter); });
  // "0.99" leaves "099", which must become "99" to match the number below; the limit keeps one
  // digit of an all-zero price.
  digits.erase(0, std::min(digits.find_first_not_of('0'), digits.size() - 1));

  // "1.99" has two decimals, since 199 is a hundred times the price.
  for (std::size_t decimals = 0; decimals <= 3; ++decimals) {
    const double factor = std::pow(10.0, decimals);
    if (digits != std::to_string(std::llround(product.priceValue * factor))) continue;
    std::string number = std::to_string(std::llround(price * factor));
    if (decimals > 0) {
      const std::size_t fraction = end - decimals;
      const std::size_t whole = text.find_last_of(Digits, fraction - 1) + 1;
      // Small amounts need leading zeros: 5 with two decimals becomes "005" and then "0.05".
      if (number.size() <= decimals) number.insert(0, decimals + 1 - number.size(), '0');
      number.insert(number.size() - decimals, text.substr(whole, fraction - whole));
    }
    return text.substr(0, begin) + number + text.substr(end);
  }
  return {};
}

}  // namespace Tilvane
