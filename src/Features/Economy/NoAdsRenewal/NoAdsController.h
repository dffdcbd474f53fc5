#pragma once

#include "Features/Common/FeatureRegistry/FeatureStatusProvider.h"
#include "Features/Common/Popups/PopupService.h"
#include "Features/Common/User/UserDataProvider.h"
#include "Features/Economy/Currency/CurrencyService.h"
#include "Features/Economy/NoAds/NoAdsPersistent.h"
#include "Features/Economy/Purchases/PurchaseService.h"
#include "Modules/InternetReachability/InternetReachability.h"

namespace Tilvane {

class NoAdsEndedPopup;

// Ends a period without ads that has run out, and offers the next.
class NoAdsController {
 public:
  struct Services {
    INoAdsPersistent& period;
    INoAdsShopLink& sellers;
    PurchaseService& purchases;
    CurrencyService& currency;
    FeatureStatusProvider& features;
    Velmora::IInternetReachabilityProvider& internet;
    PopupService& popups;
    IPopupAnalytics& analytics;
    UserDataProvider& user;
  };

  explicit NoAdsController(Services& services) : _services(services) {}

  // Does nothing offline. Ends when its last popup has closed.
  Engine::Task<> CheckForExpiration();

 private:
  std::optional<InAppItemData> FindItemToSuggest(const std::string& expiredId) const;
  Engine::Task<> OfferRenewal(InAppItemData item);
  Engine::Task<> BuyWhenAsked(NoAdsEndedPopup& popup, InAppItemData item);

  Services& _services;
};

}  // namespace Tilvane
