#include "Features/Economy/SpecialOffer/SpecialOfferService.h"

#include "Engine/Core/EnumName.h"
#include "Features/Economy/SpecialOffer/SpecialOfferPopupView.h"
#include "Modules/Clock/DateTimeWrapper.h"
#include "Modules/Tools/ScopedBlock.h"

namespace Tilvane {

using Velmora::DateTimeWrapper;

namespace {

struct Offer {
  OfferType type;
  const char* popupKey;
  const char* analyticsPopupName;
  InappsItemCategory category;
};

constexpr Offer Offers[] = {
    {OfferType::StarterPack, "SpecialOfferStarterPackPopup", "starter_pack_offer", InappsItemCategory::Hints},
    {OfferType::StarterPackSecond, "SpecialOfferStarterPackSecondPopup", "starter_pack_offer_second",
     InappsItemCategory::Hints},
    {OfferType::StarterPackCurrency, "SpecialOfferStarterPackCurrencyPopup", "starter_pack_currency_offer",
     InappsItemCategory::CurrencyStarterPack},
    {OfferType::NoAdsPack, "SpecialOfferNoAdsPopup", "noads_offer", InappsItemCategory::Pack},
};

const Offer& OfferOf(OfferType type) { return *std::ranges::find(Offers, type, &Offer::type); }

Velmora::InAppPurchasePayload PayloadOf(OfferType type, const PurchaseContents& contents) {
  const bool isNoAds = type == OfferType::NoAdsPack;
  const char* kind = isNoAds ? "no_ads_+_booster_hint" : "Hint";
  return {.place = Engine::NameOf(type),
          .type = kind,
          .content = kind,
          .itemName = isNoAds ? "no_ads_hints" : AnalyticsConstants::DefaultBoosterName,
          .itemCount = isNoAds ? contents.noAdsDays : contents.count};
}

}  // namespace

struct SpecialOfferService::Showing {
  OfferType type;
  LevelType levelType;
  InAppItemData item;
  PopupEvent event;
  OfferResult result = OfferResult::NotShown;
};

SpecialOfferService::SpecialOfferService(Services& services)
    : _services(services),
      _granted(services.purchases.Granted.Subscribe([this](const auto& payload) { OnGranted(payload); })),
      _noAdsList(services.noAdsLink.RequestNoAdsShopList.Subscribe([this](std::vector<InAppItemData>& list) {
        if (const auto item = ItemOf(OfferType::NoAdsPack)) list.push_back(*item);
      })) {}

Engine::Task<> SpecialOfferService::Initialize() {
  _services.settings.ReportUnknownOffers();
  _services.data.ReadData();
  _interstitial =
      _services.ads.InterstitialAdLoaded.Subscribe([this](double ecpm) { OnInterstitialLoaded(ecpm); });
  co_return;
}

// --- When an offer shows ---

std::optional<InAppItemData> SpecialOfferService::ItemOf(OfferType type) const {
  if (!_services.settings.IsOfferEnabled(type)) return {};
  const Config::OfferData& entry = *_services.settings.GetOfferData(type);
  const Velmora::InAppItem* product = _services.store.FindProduct(entry.productId);
  if (!product || product->isBought) return {};
  InAppItemData item{.id = product->id,
                     .price = product->price,
                     .currency = product->priceCurrencyCode,
                     .contents = ContentsOf(entry),
                     .renewItem = entry.renewItem,
                     .itemType = OfferOf(type).category};
  if (type == OfferType::NoAdsPack) {
    item.titleKey = "Shop_NoAds_Title";
    item.descriptionKey = "Shop_NoAds_Desc";
  }
  return item;
}

bool SpecialOfferService::IsAvailable(OfferType type) const {
  if (!ItemOf(type)) return false;
  const Config::OfferData& entry = *_services.settings.GetOfferData(type);
  const SpecialOfferSavedData& saved = _services.data.SavedData();
  if (saved.minimalEcpm <= entry.minimalECPM || saved.minimalEcpm > entry.maximalECPM) return false;
  if (type == OfferType::NoAdsPack) return !_services.noAds.IsActive();
  return !saved.starterPackData.isAnyStoreItemOpened && _services.user.HasPassed(entry.minLevel);
}

bool SpecialOfferService::IsDue(OfferType type) const {
  const SpecialOfferSavedData& saved = _services.data.SavedData();
  if (type == OfferType::NoAdsPack) return !saved.noAdsData.noAdsPopupShown;
  return saved.starterPackData.starterPackPopupShowDate + std::chrono::days(1) < DateTimeWrapper::Now();
}

void SpecialOfferService::CountAsShown(OfferType type) {
  SpecialOfferSavedData& saved = _services.data.SavedData();
  if (type == OfferType::NoAdsPack) {
    saved.noAdsData.noAdsPopupShown = true;
  } else {
    saved.starterPackData.starterPackPopupShowDate = DateTimeWrapper::Now();
  }
  _services.data.SaveData();
}

void SpecialOfferService::OnGranted(const Velmora::InAppPurchasePayload& payload) {
  SpecialOfferSavedData& saved = _services.data.SavedData();
  if (!std::exchange(saved.starterPackData.isAnyStoreItemOpened, true)) {
    saved.starterPackData.firstStoreItemOpenDateTime = DateTimeWrapper::Now();
  }
  if (payload.place == PurchasePlace::NoAdsPack) saved.noAdsData.noAdsPopupShown = false;
  _services.data.SaveData();
}

void SpecialOfferService::OnInterstitialLoaded(double ecpm) {
  double& lowest = _services.data.SavedData().minimalEcpm;
  // An ad without a reported revenue would end all offers for good.
  if (ecpm > 0 && ecpm < lowest) {
    lowest = ecpm;
    _services.data.SaveData();
  }
}

// --- Showing and selling ---

Engine::Task<OfferResult> SpecialOfferService::TryShowSpecialOfferPopup(OfferType type, LevelType levelType) {
  if (!IsAvailable(type) || !IsDue(type) || !_services.internet.IsReachable())
    co_return OfferResult::NotShown;
  co_return co_await Show(type, levelType, true);
}

bool SpecialOfferService::RequiredOfferButton(OfferType type) const {
  return type == OfferType::NoAdsPack && IsAvailable(type);
}

Engine::Task<OfferResult> SpecialOfferService::ShowSpecialOfferPopup(OfferType type, LevelType levelType) {
  if (type == OfferType::NoAdsPack && !_services.internet.IsReachable()) {
    co_await _services.errors.ShowErrorPopup();
  } else if (RequiredOfferButton(type)) {
    co_return co_await Show(type, levelType, false);
  }
  co_return OfferResult::NotShown;
}

Engine::Task<OfferResult> SpecialOfferService::Show(OfferType type, LevelType levelType, bool isAutomatic) {
  if (_showing.IsAny() || _services.purchases.IsBusy()) co_return OfferResult::NotShown;
  const auto open = _showing.Take();
  const auto blockedCounter =
      Velmora::ScopedBlock(_services.currency.OverlayService().InteractivityBlocker, this);

  Showing showing{type,
                  levelType,
                  *ItemOf(type),
                  {.name = OfferOf(type).analyticsPopupName,
                   .placement = type == OfferType::NoAdsPack ? "win" : "in_game",
                   .type = isAutomatic ? "auto" : "click",
                   .levelType = ToAnalytics(levelType),
                   .levelNum = _services.user.LevelNum()}};
  co_await _services.popups.Show<SpecialOfferPopupView>(
      {.address = OfferOf(type).popupKey, .analytics = showing.event}, [&](SpecialOfferPopupView& view) {
        view.Initialize(showing.item);
        if (isAutomatic) CountAsShown(type);
        showing.result = OfferResult::Closed;
        return AnswerPlayer(view, showing);
      });
  if (showing.result == OfferResult::Bought) {
    // Not until the coins have landed: the board takes moves meanwhile, so its clock must run.
    co_await _services.loop.Until([this] { return !_services.errors.IsShowing(); });
  } else {
    co_await _services.purchases.UntilIdle();
  }
  co_return showing.result;
}

// The popup stays until the store has answered.
Engine::Task<> SpecialOfferService::AnswerPlayer(SpecialOfferPopupView& view, Showing& showing) {
  co_await view.UntilAnswered();
  const OfferResult answer = *view.GetAnswer();
  if (answer == OfferResult::RewardChosen) {
    showing.result = answer;
    co_return;
  }
  PopupEvent event = showing.event;
  if (showing.type == OfferType::NoAdsPack) event.levelNum = -1;
  _services.popupAnalytics.SendPopupActionEvent(event, answer == OfferResult::Bought ? "buy" : "close");
  if (answer != OfferResult::Bought) co_return;

  const auto report = [this, item = showing.item, levelType = showing.levelType] {
    SendCollected(item, levelType);
  };
  if (co_await _services.purchases.Request({.item = showing.item,
                                            .payload = PayloadOf(showing.type, showing.item.contents),
                                            .onGranted = report})) {
    showing.result = OfferResult::Bought;
  }
}

void SpecialOfferService::SendCollected(const InAppItemData& item, LevelType levelType) {
  UserDataProvider& user = _services.user;
  _services.itemAnalytics.SendGetBooster({.isFree = false,
                                          .collectedType = item.id,
                                          .currentCount = user.UserData().boosterData->colorHintsCount,
                                          .addedCount = item.contents.count,
                                          .levelNum = user.GetLevelNumberByType(levelType),
                                          .placement = AnalyticsConstants::GetStarterPackKey,
                                          .itemName = AnalyticsConstants::DefaultBoosterName,
                                          .levelTypeString = ToAnalytics(ToAnalytics(levelType)),
                                          .levelType = levelType});
}

}  // namespace Tilvane
