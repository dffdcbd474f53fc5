/*
 * A store that charges nothing: Start reads the products from the catalog's JSON, FindProduct
 * searches them, and RequestPurchase reports success at once. Before Start no product is loaded.
 */
#include "Platform/Store.h"

#include <algorithm>
#include <cmath>
#include <nlohmann/json.hpp>

#include "Engine/Core/Format.h"

namespace Velmora {

void LocalStore::Start() {
  const auto table = nlohmann::json::parse(_catalog.ReadText("StoreProducts"));
  for (const auto& product : table.at("products")) {
    const double price = product.at("price");
    // Rounded, because 19.99 * 100 lies just below 1999 as a double and a plain cast would give
    // 1998.
    const int cents = static_cast<int>(std::lround(price * 100));
    _products.push_back({product.at("id"), product.value("picture", ""),
                         Engine::Fill("${0}.{1:00}", cents / 100, cents % 100), "USD", price});
  }
  Ready();
}

const InAppItem* LocalStore::FindProduct(std::string_view id) const {
  const auto found = std::ranges::find(_products, id, &InAppItem::id);
  return found == _products.end() ? nullptr : &*found;
}

void LocalStore::RequestPurchase(const InAppItem&, const InAppPurchasePayload& payload,
                                 std::function<void(bool)> completed) {
  // Both events come before completed, which runs within this call.
  FiredTryPurchase(payload);
  FiredStoreItemOpened(payload);
  completed(true);
}

}  // namespace Velmora
