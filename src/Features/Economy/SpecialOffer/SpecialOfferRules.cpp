/*
 * Decides which special offers can be sold and when they are due, from config, store, saved data
 * and ad revenue. The checks build on each other: ItemOf needs an enabled offer with an unbought
 * product, FindAvailable adds limits on revenue, level and purchases, and FindDue adds whether a
 * popup has already been shown. These checks don't alter the saved data; CountAsShown, granted
 * purchases and loaded interstitials do, and they save at once.
 */
#include "Features/Economy/SpecialOffer/SpecialOfferRules.h"

#include "Features/Common/User/UserDataProvider.h"
#include "Features/Economy/Ads/IAdsServiceFacade.h"
#include "Features/Economy/NoAds/NoAdsPersistent.h"
#include "Features/Economy/Purchases/PurchaseService.h"
#include "Features/Economy/SpecialOffer/SpecialOfferDataProvider.h"
#include "Features/Economy/SpecialOffer/SpecialOfferSettings.h"
#include "Modules/Clock/DateTimeWrapper.h"

namespace Tilvane {

using Velmora::DateTimeWrapper;

namespace {

InappsItemCategory CategoryOf(OfferType type) {
  if (type == OfferType::NoAdsPack) return InappsItemCategory::Pack;
  return type == OfferType::StarterPackCurrency ? InappsItemCategory::CurrencyStarterPack
                                                : InappsItemCategory::Hints;
}

}  // namespace

SpecialOfferRules::SpecialOfferRules(Services& services)
    : _services(services),
      _granted(services.purchases.Granted.Subscribe([this](const auto& payload) { OnGranted(payload); })),
      _noAdsList(services.noAdsLink.RequestNoAdsShopList.Subscribe([this](std::vector<InAppItemData>& list) {
        // Uses ItemOf alone, so the list has the pack even when the revenue limits or active
        // no-ads days would keep FindAvailable from returning it.
        if (const auto item = ItemOf(OfferType::NoAdsPack)) list.push_back(*item);
      })) {}

void SpecialOfferRules::Initialize() {
  _services.settings.ReportUnknownOffers();
  _services.data.ReadData();
  _interstitial =
      _services.ads.InterstitialAdLoaded.Subscribe([this](double ecpm) { OnInterstitialLoaded(ecpm); });
}

std::optional<InAppItemData> SpecialOfferRules::ItemOf(OfferType type) const {
  if (!_services.settings.IsOfferEnabled(type)) return {};
  const Config::OfferData& entry = *_services.settings.GetOfferData(type);
  const Velmora::InAppItem* product = _services.store.FindProduct(entry.productId);
  if (!product || product->isBought) return {};
  InAppItemData item{.id = product->id,
                     .price = product->price,
                     .currency = product->priceCurrencyCode,
                     .contents = ContentsOf(entry),
                     .renewItem = entry.renewItem,
                     .itemType = CategoryOf(type)};
  if (type == OfferType::NoAdsPack) {
    item.titleKey = "Shop_NoAds_Title";
    item.descriptionKey = "Shop_NoAds_Desc";
  }
  return item;
}

std::optional<InAppItemData> SpecialOfferRules::FindAvailable(OfferType type) const {
  auto item = ItemOf(type);
  if (!item) return {};
  const Config::OfferData& entry = *_services.settings.GetOfferData(type);
  // The lower limit is excluded and the upper included: with limits of 0.5 and 2, a lowest revenue
  // of 0.5 is refused and 2 passes.
  if (MinimalEcpm() <= entry.minimalECPM || MinimalEcpm() > entry.maximalECPM) return {};
  // The no-ads pack ignores minLevel here. A starter pack is ruled out by any granted purchase,
  // not just its own.
  const bool isAvailable = type == OfferType::NoAdsPack
                               ? !_services.noAds.IsActive()
                               : !_services.data.SavedData().starterPackData.isAnyStoreItemOpened &&
                                     _services.user.HasPassed(entry.minLevel);
  return isAvailable ? item : std::nullopt;
}

std::optional<InAppItemData> SpecialOfferRules::FindDue(OfferType type) const {
  const SpecialOfferSavedData& saved = _services.data.SavedData();
  // The starter packs share one date, so showing one holds back the others too: after a popup at
  // 10:00, none is due until past 10:00 the next day.
  const bool isDue =
      type == OfferType::NoAdsPack
          ? !saved.noAdsData.noAdsPopupShown
          : saved.starterPackData.starterPackPopupShowDate + std::chrono::days(1) < DateTimeWrapper::Now();
  return isDue ? FindAvailable(type) : std::nullopt;
}

void SpecialOfferRules::CountAsShown(OfferType type) {
  SpecialOfferSavedData& saved = _services.data.SavedData();
  if (type == OfferType::NoAdsPack) {
    saved.noAdsData.noAdsPopupShown = true;
  } else {
    saved.starterPackData.starterPackPopupShowDate = DateTimeWrapper::Now();
  }
  _services.data.SaveData();
}

void SpecialOfferRules::OnGranted(const Velmora::InAppPurchasePayload& payload) {
  SpecialOfferSavedData& saved = _services.data.SavedData();
  // Only the first purchase sets the time; later ones find the flag already true and leave it.
  if (!std::exchange(saved.starterPackData.isAnyStoreItemOpened, true)) {
    saved.starterPackData.firstStoreItemOpenDateTime = DateTimeWrapper::Now();
  }
  // Lets the popup become due again after the pack is bought; FindAvailable still refuses it while
  // no-ads is active.
  if (payload.place == PurchasePlace::NoAdsPack) saved.noAdsData.noAdsPopupShown = false;
  _services.data.SaveData();
}

double SpecialOfferRules::MinimalEcpm() const { return _services.data.SavedData().minimalEcpm; }

void SpecialOfferRules::OnInterstitialLoaded(double ecpm) {
  // An ad without a reported revenue would end all offers for good.
  if (ecpm <= 0 || ecpm >= MinimalEcpm()) return;
  // The stored value can only fall here: from 1, an ad at 0.4 lowers it to 0.4, and a later one at
  // 0.7 changes nothing.
  _services.data.SavedData().minimalEcpm = ecpm;
  _services.data.SaveData();
}

}  // namespace Tilvane
