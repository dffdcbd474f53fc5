#pragma once

#include <optional>

#include "Engine/Core/Signal.h"
#include "Features/Economy/Purchases/InAppItemData.h"
#include "Features/Economy/SpecialOffer/ISpecialOfferService.h"

namespace Velmora {
class IStore;
struct InAppPurchasePayload;
}  // namespace Velmora

namespace Tilvane {

class IAdsServiceFacade;
class INoAdsPersistentReadonly;
class PurchaseService;
class SpecialOfferDataProvider;
class UserDataProvider;
struct SpecialOfferSettings;

// Which offer may show when. The starter packs show at most once a day in all and never after a first
// purchase; the no-ads pack shows once by itself, and from its button whenever no period is active.
class SpecialOfferRules {
 public:
  struct Services {
    const SpecialOfferSettings& settings;
    SpecialOfferDataProvider& data;
    const Velmora::IStore& store;
    PurchaseService& purchases;
    INoAdsPersistentReadonly& noAds;
    INoAdsShopLink& noAdsLink;
    IAdsServiceFacade& ads;
    UserDataProvider& user;
  };

  explicit SpecialOfferRules(Services& services);

  void Initialize();

  // What the offer sells, or empty while it must not show.
  std::optional<InAppItemData> FindAvailable(OfferType type) const;
  std::optional<InAppItemData> FindDue(OfferType type) const;  // by itself

  void CountAsShown(OfferType type);

 private:
  std::optional<InAppItemData> ItemOf(OfferType type) const;  // when it is enabled and the store lists it
  double MinimalEcpm() const;                                 // the lowest of all interstitials
  void OnGranted(const Velmora::InAppPurchasePayload& payload);
  void OnInterstitialLoaded(double ecpm);

  Services& _services;
  Engine::Connection _granted, _noAdsList, _interstitial;
};

}  // namespace Tilvane
