#pragma once

#include "Engine/Core/Holds.h"
#include "Features/Common/Analytics/InLevelAnalyticsSender.h"
#include "Features/Common/Popups/PopupService.h"
#include "Features/Common/User/UserDataProvider.h"
#include "Features/Economy/Ads/AdsServiceFacade.h"
#include "Features/Economy/NoAds/NoAdsPersistent.h"
#include "Features/Economy/Purchases/InappsPopups.h"
#include "Features/Economy/Purchases/PurchaseService.h"
#include "Features/Economy/SpecialOffer/SpecialOfferDataProvider.h"
#include "Features/Economy/SpecialOffer/SpecialOfferSettings.h"
#include "Modules/InternetReachability/InternetReachability.h"

namespace Tilvane {

class SpecialOfferPopupView;

// The four offers are rows of one table. The starter packs show at most once a day in all and never after a
// first purchase; the no-ads pack shows once by itself, and from its button whenever no period is active.
class SpecialOfferService : public ISpecialOfferService, public Velmora::IBootstrapInitialize {
 public:
  struct Services {
    const SpecialOfferSettings& settings;
    SpecialOfferDataProvider& data;
    Velmora::IStore& store;
    PurchaseService& purchases;
    INoAdsPersistentReadonly& noAds;
    INoAdsShopLink& noAdsLink;
    IAdsServiceFacade& ads;
    Velmora::IInternetReachabilityProvider& internet;
    UserDataProvider& user;
    CurrencyService& currency;
    PopupService& popups;
    InappsPopups& errors;
    IPopupAnalytics& popupAnalytics;
    InLevelAnalyticsSender& itemAnalytics;
    Engine::Loop& loop;
  };

  explicit SpecialOfferService(Services& services);

  Engine::Task<> Initialize() override;
  Engine::Task<OfferResult> TryShowSpecialOfferPopup(OfferType type, LevelType levelType) override;
  bool RequiredOfferButton(OfferType type) const override;
  Engine::Task<OfferResult> ShowSpecialOfferPopup(OfferType type, LevelType levelType) override;

 private:
  struct Showing;

  std::optional<InAppItemData> ItemOf(OfferType type) const;  // when it is enabled and the store lists it
  bool IsAvailable(OfferType type) const;
  bool IsDue(OfferType type) const;
  void CountAsShown(OfferType type);
  Engine::Task<OfferResult> Show(OfferType type, LevelType levelType, bool isAutomatic);
  Engine::Task<> AnswerPlayer(SpecialOfferPopupView& view, Showing& showing);
  void SendCollected(const InAppItemData& item, LevelType levelType);
  void OnGranted(const Velmora::InAppPurchasePayload& payload);
  void OnInterstitialLoaded(double ecpm);

  Services& _services;
  Engine::Holds _showing;
  Engine::Connection _granted, _noAdsList, _interstitial;
};

}  // namespace Tilvane
