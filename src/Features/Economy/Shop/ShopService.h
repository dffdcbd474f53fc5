/*
 * Declares the service that stands between the shop's callers, its screens and the store. Callers
 * use it as IShopService, and it is registered as a feature with a status of its own. Initialize
 * comes first: it registers the feature and makes the three subscriptions that fill the catalogue,
 * announce changed booster counts and answer requests for the no-ads list.
 */
#pragma once

#include <memory>

#include "Engine/Core/Holds.h"
#include "Features/Common/Analytics/InLevelAnalyticsSender.h"
#include "Features/Common/Analytics/UIAnalyticsSender.h"
#include "Features/Common/FeatureRegistry/FeatureStatusProvider.h"
#include "Features/Common/User/UserDataProvider.h"
#include "Features/Economy/Currency/CurrencyService.h"
#include "Features/Economy/Purchases/InAppPurchasesAnalyticsSender.h"
#include "Features/Economy/Purchases/InappsPopups.h"
#include "Features/Economy/Purchases/PurchaseService.h"
#include "Features/Economy/Shop/IShopService.h"
#include "Features/Economy/Shop/ShopItemsProvider.h"
#include "Modules/Di/Factory.h"
#include "Modules/InternetReachability/InternetReachability.h"

namespace Tilvane {

class ShopScreenBase;

class ShopService : public IShopService, public IFeature {
 public:
  // Held by reference as a whole, so the struct itself must outlive the service, as must what it
  // refers to.
  struct Selling {
    Velmora::IStore& store;
    PurchaseService& purchases;
    ShopItemsProvider& items;
    InappsPopups& popups;
    INoAdsPersistentReadonly& noAds;
    INoAdsShopLink& noAdsLink;
    Velmora::IInternetReachabilityProvider& internet;
  };
  struct Analytics {
    UIAnalyticsSender& screens;
    InLevelAnalyticsSender& items;
    // Owned by the struct, unlike the two borrowed senders.
    std::unique_ptr<InAppPurchasesAnalyticsSender> purchases;
  };

  ShopService(Selling& selling, Analytics& analytics, const ShopConfigProvider& config,
              FeatureStatusProvider& features, UserDataProvider& user, CurrencyService& currency,
              Velmora::IFactory& factory, Engine::Loop& loop)
      : _selling(selling),
        _analytics(analytics),
        _config(config),
        _features(features),
        _user(user),
        _currency(currency),
        _factory(factory),
        _loop(loop) {}

  void Initialize() override;
  bool IsNewItemAvailable() const override { return _user.UserData().shopNotifierShown; }
  Engine::Task<> RequestShopView(std::string placement, LevelType levelType) override;

  FeatureType Type() const override { return FeatureType::Shop; }
  FeatureStatus Status() const override { return _status; }
  void UpdateFeatureStatus() override;

 private:
  bool IsConfigValid() const;
  Engine::Task<> ShowShopView(ScreenEvent event);
  // The caller keeps the result for as long as the counter should stay above the shop.
  Velmora::Disposable BorrowCoinCounter(ShopScreenBase& screen);
  // Takes the item by value, because the task goes on after the tap's handler has returned.
  Engine::Task<> Buy(ShopScreenBase& screen, InAppItemData item);
  void SendCollected(const InAppItemData& item);

  Selling& _selling;
  Analytics& _analytics;
  const ShopConfigProvider& _config;
  FeatureStatusProvider& _features;
  UserDataProvider& _user;
  CurrencyService& _currency;
  Velmora::IFactory& _factory;
  Engine::Loop& _loop;
  FeatureStatus _status = FeatureStatus::Disabled;
  // Stays false after the store is ready if the config lists no items.
  bool _isCatalogueReady = false;
  // Held during a whole RequestShopView; a second request meanwhile returns at once.
  Engine::Holds _requests;
  Engine::Connection _ready, _granted, _noAdsList;
};

}  // namespace Tilvane
