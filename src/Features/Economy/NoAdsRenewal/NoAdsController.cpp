/*
 * Ends a no-ads period that has run out and offers another. CheckForExpiration clears the stored
 * period, picks an item and passes it to OfferRenewal, which shows the popup. BuyWhenAsked is the
 * task given along with that popup: it waits for the answer and requests the purchase. Afterwards
 * OfferRenewal waits for the purchases to come to rest and reports the click.
 */
#include "Features/Economy/NoAdsRenewal/NoAdsController.h"

#include "Features/Common/Logging/Logger.h"
#include "Features/Economy/NoAdsRenewal/NoAdsEndedPopup.h"
#include "Modules/Clock/DateTimeWrapper.h"
#include "Modules/Tools/ScopedBlock.h"

namespace Tilvane {

Engine::Task<> NoAdsController::CheckForExpiration() {
  INoAdsPersistent& period = _services.period;
  // Offline, the period is left as it is even past its date, and a later call tries again.
  if (!period.IsActive() || !_services.internet.IsReachable()) co_return;
  // The moment of expiry itself still belongs to the period.
  if (Velmora::DateTimeWrapper::Now() <= period.ExpireDateTime()) co_return;
  // Copied first, because Deactivate empties the stored id that the search below needs.
  const std::string expiredId = period.ActiveID();
  period.Deactivate();

  // By now the period is over in any case; only the offer depends on the shop.
  if (!IsUsable(_services.features.GetFeatureStatus(FeatureType::Shop))) co_return;
  if (const auto item = FindItemToSuggest(expiredId)) {
    co_await OfferRenewal(*item);
  } else {
    Logger().Error("NoAdsController couldn't find item to suggest after noads period ended, {0}", expiredId);
  }
}

// Prefers the item that the expired one names as its renewal. If the old item isn't listed, names
// none, or names one that isn't listed, it logs why and takes the first item of the no-ads
// category. So when A names B and B is missing, the choice can be A itself.
std::optional<InAppItemData> NoAdsController::FindItemToSuggest(const std::string& expiredId) const {
  std::vector<InAppItemData> items;
  _services.sellers.RequestNoAdsShopList(items);
  const auto old = std::ranges::find(items, expiredId, &InAppItemData::id);
  if (old == items.end()) {
    Logger().Warning(
        "NoAdsController FindItemToSuggest, old item wasn't available, will try to find another item to "
        "suggest, oldItem={0}",
        expiredId);
  } else if (!old->HasRenewItem()) {
    Logger().Warning(
        "NoAdsController FindItemToSuggest, old item doesn't renew item, will try to find another item to "
        "suggest, oldItem={0}",
        expiredId);
  } else if (const auto next = std::ranges::find(items, old->renewItem, &InAppItemData::id);
             next != items.end()) {
    // Returned as a copy, since the list ends with this call.
    return *next;
  } else {
    Logger().Warning(
        "NoAdsController FindItemToSuggest, couldn't find requied item to suggest, oldItem={0}, {1}",
        expiredId, old->renewItem);
  }
  const auto other = std::ranges::find(items, InappsItemCategory::NoAds, &InAppItemData::itemType);
  if (other != items.end()) return *other;
  Logger().Warning("NoAdsController FindItemToSuggest, couldn't find any other item to suggest");
  return {};
}

// Takes the item by value, so it lives in the coroutine's frame across the waits.
Engine::Task<> NoAdsController::OfferRenewal(InAppItemData item) {
  // The counter lies above this popup's layer, and would open the shop over it.
  const auto blockedCounter =
      Velmora::ScopedBlock(_services.currency.OverlayService().InteractivityBlocker, this);

  // Used for the popup and for the Buy action, so both are reported with the same name, place and
  // level.
  const PopupEvent event{
      .name = "remind_no_ads_pop_up", .placement = "main", .levelNum = _services.user.LevelNum()};
  const auto action =
      co_await _services.popups.Show<NoAdsEndedPopup>({.address = "NoAdsEndedPopup",
                                                       .location = ScreenLocation::MainContainer,
                                                       .analytics = event,
                                                       .actions = {{"closeButton", "Close"}}},
                                                      [&](NoAdsEndedPopup& popup) {
                                                        // Throws for an item without days, and then
                                                        // BuyWhenAsked isn't started.
                                                        popup.Init(item);
                                                        return BuyWhenAsked(popup, item);
                                                      });
  if (action != NoAdsPlayerAction::Buy) co_return;
  // The action is sent only after the purchases are idle. It records the choice of Buy, whatever
  // the purchase came to.
  co_await _services.purchases.UntilIdle();
  _services.analytics.SendPopupActionEvent(event, "Buy");
}

Engine::Task<> NoAdsController::BuyWhenAsked(NoAdsEndedPopup& popup, InAppItemData item) {
  co_await popup.UntilAnswered();
  if (popup.GetAnswer() != NoAdsPlayerAction::Buy) co_return;
  // Asked again after the wait, since a period may have begun while the popup was open and a new
  // one would replace it.
  if (_services.period.IsActive()) {
    Logger().Error("NoAdsController tried to purchase noads when there's active noads {0}, {1}", item.id,
                   _services.period.ActiveID());
    co_return;
  }
  // The count is in days, also for a bundle: 5 hints with 30 days are reported as "no_ads_hints"
  // with an itemCount of 30.
  co_await _services.purchases.Request(
      {.item = item,
       .payload = {.place = PurchasePlace::Renewal,
                   .type = "Hint",
                   .content = "Hint",
                   .itemName = item.contents.count > 0 ? "no_ads_hints" : "no_ads",
                   .itemCount = item.contents.noAdsDays}});
}

}  // namespace Tilvane
