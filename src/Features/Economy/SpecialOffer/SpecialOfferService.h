/*
 * Declares the service that puts special offers before the player and sells them. Callers either
 * try an automatic showing or ask whether the offer button is needed and then show the offer on a
 * press. SpecialOfferRules decides on both, while this class owns the popup, the purchase and the
 * analytics around them.
 */
#pragma once

#include "Engine/Core/Holds.h"
#include "Features/Common/Analytics/InLevelAnalyticsSender.h"
#include "Features/Common/Popups/NoInternetConnectionPopup.h"
#include "Features/Common/Popups/PopupService.h"
#include "Features/Common/User/UserDataProvider.h"
#include "Features/Economy/Currency/CurrencyService.h"
#include "Features/Economy/Purchases/InappsPopups.h"
#include "Features/Economy/Purchases/PurchaseService.h"
#include "Features/Economy/SpecialOffer/ShopComparison.h"
#include "Features/Economy/SpecialOffer/SpecialOfferRules.h"
#include "Modules/InternetReachability/InternetReachability.h"

namespace Tilvane {

class SpecialOfferPopupView;

// Shows the offers that SpecialOfferRules allows, and sells them.
class SpecialOfferService : public ISpecialOfferService, public Velmora::IBootstrapInitialize {
 public:
  // Held by reference as a whole, so the struct itself, and not just the services in it, must
  // outlive SpecialOfferService.
  struct Services {
    PurchaseService& purchases;
    Velmora::IInternetReachabilityProvider& internet;
    UserDataProvider& user;
    CurrencyService& currency;
    PopupService& popups;
    InappsPopups& confirmations;
    NoInternetConnectionPopup& noInternet;
    IPopupAnalytics& popupAnalytics;
    InLevelAnalyticsSender& itemAnalytics;
    Engine::Loop& loop;
  };

  SpecialOfferService(SpecialOfferRules& rules, const ShopComparison& shop, Services& services)
      : _rules(rules), _shop(shop), _services(services) {}

  Engine::Task<> Initialize() override;
  Engine::Task<OfferResult> TryShowSpecialOfferPopup(OfferType type, LevelType levelType) override;
  bool RequiredOfferButton(OfferType type) const override;
  Engine::Task<OfferResult> ShowSpecialOfferPopup(OfferType type, LevelType levelType) override;

 private:
  struct Showing;

  // Takes the item by value because the coroutine keeps it across its waits and moves it into the
  // Showing.
  Engine::Task<OfferResult> Show(OfferType type, InAppItemData item, LevelType levelType, bool isAutomatic);
  // Runs as the popup's task: the popup stays open until it ends.
  Engine::Task<> AnswerPlayer(SpecialOfferPopupView& view, Showing& showing);
  void SendCollected(const InAppItemData& item, LevelType levelType);

  SpecialOfferRules& _rules;
  const ShopComparison& _shop;
  Services& _services;
  // Taken while an offer is being shown; Show turns further calls away with NotShown as long as it
  // is held.
  Engine::Holds _showing;
};

}  // namespace Tilvane
