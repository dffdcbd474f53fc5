#pragma once

#include <functional>
#include <string>
#include <vector>

#include "Engine/Assets/Catalog.h"
#include "Engine/Core/Signal.h"

namespace Velmora {

// A product as the store describes it. The price fields are empty until the store has delivered them.
struct InAppItem {
  std::string id;
  std::string picture;  // address of an asset, if the product has its own
  std::string price;    // as shown: "$0.99"
  std::string priceCurrencyCode;
  double priceValue = 0;
  bool isBought = false;  // only a product that can't be bought again
};

struct InAppPurchasePayload {
  std::string productId;
  std::string place;  // of sale
  std::string type, promo, content;
  std::string itemName;
  int itemCount = 0;
};

// The application store. A phone build registers its own.
class IStore {
 public:
  virtual ~IStore() = default;

  virtual void Start() = 0;
  virtual const InAppItem* FindProduct(std::string_view id) const = 0;

  // Calls `completed` once. A success also raises FiredStoreItemOpened once, before or after that call.
  virtual void RequestPurchase(const InAppItem& product, const InAppPurchasePayload& payload,
                               std::function<void(bool isSuccess)> completed) = 0;

  Engine::Signal<> Ready;  // the products are known
  Engine::Signal<const InAppPurchasePayload&> FiredTryPurchase;
  Engine::Signal<const InAppPurchasePayload&> FiredStoreItemOpened;  // a purchase is granted
};

// Sells the products of the asset "StoreProducts". It grants every request and charges nothing.
class LocalStore : public IStore {
 public:
  explicit LocalStore(const Engine::Catalog& catalog) : _catalog(catalog) {}

  void Start() override;
  const InAppItem* FindProduct(std::string_view id) const override;
  void RequestPurchase(const InAppItem& product, const InAppPurchasePayload& payload,
                       std::function<void(bool)> completed) override;

 private:
  const Engine::Catalog& _catalog;
  std::vector<InAppItem> _products;
};

}  // namespace Velmora
