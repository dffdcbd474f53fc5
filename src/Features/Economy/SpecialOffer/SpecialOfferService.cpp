/*
 * Sells special offers through a popup and tells the caller how each attempt ended. An automatic
 * showing and a press of the offer button come in by different methods, but both ask the rules for
 * an item, check the connection and then meet in Show. Show lets one offer be open at a time and
 * hands the view to AnswerPlayer, which waits for the player, reports the choice and asks
 * PurchaseService for the item. Both write their outcome into one Showing record, which Show
 * returns from once the popup and the purchase are over.
 */
#include "Features/Economy/SpecialOffer/SpecialOfferService.h"

#include "Engine/Core/EnumName.h"
#include "Features/Economy/SpecialOffer/SpecialOfferPopupView.h"
#include "Modules/Tools/ScopedBlock.h"

namespace Tilvane {

namespace {

struct Offer {
  OfferType type;
  const char* popupKey;
  const char* analyticsPopupName;
};

constexpr Offer Offers[] = {
    {OfferType::StarterPack, "SpecialOfferStarterPackPopup", "starter_pack_offer"},
    {OfferType::StarterPackSecond, "SpecialOfferStarterPackSecondPopup", "starter_pack_offer_second"},
    {OfferType::StarterPackCurrency, "SpecialOfferStarterPackCurrencyPopup", "starter_pack_currency_offer"},
    {OfferType::NoAdsPack, "SpecialOfferNoAdsPopup", "noads_offer"},
};

// The found row is dereferenced without a test for the end, so a type must have its row in Offers
// before it may reach Show.
const Offer& OfferOf(OfferType type) { return *std::ranges::find(Offers, type, &Offer::type); }

// The no-ads pack is counted in days and the starter packs in boosters: contents with noAdsDays 7
// and count 3 give an itemCount of 7 for NoAdsPack and 3 for the others.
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

// Lives in the frame of Show, and AnswerPlayer works on it by reference, so Show must not end
// before the popup's task has.
struct SpecialOfferService::Showing {
  OfferType type;
  LevelType levelType;
  InAppItemData item;
  PopupEvent event;
  // Stays NotShown unless the popup gets as far as its setup callback.
  OfferResult result = OfferResult::NotShown;
};

Engine::Task<> SpecialOfferService::Initialize() {
  _rules.Initialize();
  co_return;
}

// Fails silently, without the no-internet popup, because the player has not asked for anything
// here.
Engine::Task<OfferResult> SpecialOfferService::TryShowSpecialOfferPopup(OfferType type, LevelType levelType) {
  const auto item = _rules.FindDue(type);
  if (!item || !_services.internet.IsReachable()) co_return OfferResult::NotShown;
  co_return co_await Show(type, *item, levelType, true);
}

// Leaves the connection out of account, so the button can be there offline; pressing it then
// brings up the no-internet popup.
bool SpecialOfferService::RequiredOfferButton(OfferType type) const {
  return type == OfferType::NoAdsPack && _rules.FindAvailable(type);
}

// Asks FindAvailable, not FindDue, since the limits on showing by itself do not bind a press of
// the button.
Engine::Task<OfferResult> SpecialOfferService::ShowSpecialOfferPopup(OfferType type, LevelType levelType) {
  if (type != OfferType::NoAdsPack) co_return OfferResult::NotShown;
  if (!_services.internet.IsReachable()) {
    co_await _services.noInternet.Show();
  } else if (const auto item = _rules.FindAvailable(type)) {
    co_return co_await Show(type, *item, levelType, false);
  }
  co_return OfferResult::NotShown;
}

Engine::Task<OfferResult> SpecialOfferService::Show(OfferType type, InAppItemData item, LevelType levelType,
                                                    bool isAutomatic) {
  // Nothing is awaited between this test and Take, so a second call cannot slip in between them.
  if (_showing.IsAny() || _services.purchases.IsBusy()) co_return OfferResult::NotShown;
  // Held to the end of the coroutine, which includes the waiting after the popup has closed, so no
  // other offer opens during that time.
  const auto open = _showing.Take();
  const auto blockedCounter =
      Velmora::ScopedBlock(_services.currency.OverlayService().InteractivityBlocker, this);

  Showing showing{type,
                  levelType,
                  std::move(item),
                  {.name = OfferOf(type).analyticsPopupName,
                   .placement = type == OfferType::NoAdsPack ? "win" : "in_game",
                   .type = isAutomatic ? "auto" : "click",
                   .levelType = ToAnalytics(levelType),
                   .levelNum = _services.user.LevelNum()}};
  co_await _services.popups.Show<SpecialOfferPopupView>(
      {.address = OfferOf(type).popupKey, .sound = std::nullopt, .analytics = showing.event},
      [&](SpecialOfferPopupView& view) {
        view.Initialize(showing.item, _shop.DiscountOn(showing.item.id, showing.item.contents));
        // Inside the callback, so that a popup which never got its view does not use up the
        // offer's turn. Showings from the button are not counted.
        if (isAutomatic) _rules.CountAsShown(type);
        // The outcome unless AnswerPlayer replaces it: a refused purchase therefore ends as
        // Closed, too.
        showing.result = OfferResult::Closed;
        return AnswerPlayer(view, showing);
      });
  if (showing.result == OfferResult::Bought) {
    // Not until the coins have landed: the board takes moves meanwhile, so its clock must run.
    co_await _services.loop.Until([this] { return !_services.confirmations.IsShowing(); });
  } else {
    // The caller goes on to other things after this, so a purchase still under way has to finish
    // first.
    co_await _services.purchases.UntilIdle();
  }
  co_return showing.result;
}

// The popup stays until the store has answered.
Engine::Task<> SpecialOfferService::AnswerPlayer(SpecialOfferPopupView& view, Showing& showing) {
  co_await view.UntilAnswered();
  const OfferResult answer = *view.GetAnswer();
  // Ends here without an action event and without a purchase; the caller learns of the choice from
  // the result and acts on it.
  if (answer == OfferResult::RewardChosen) {
    showing.result = answer;
    co_return;
  }
  // A copy, so that the level number of -1 goes into the action event alone and showing.event
  // keeps the real one.
  PopupEvent event = showing.event;
  if (showing.type == OfferType::NoAdsPack) event.levelNum = -1;
  // Sent before the store is asked, so "buy" counts presses of the button and not completed
  // purchases.
  _services.popupAnalytics.SendPopupActionEvent(event, answer == OfferResult::Bought ? "buy" : "close");
  if (answer != OfferResult::Bought) co_return;

  // Captures copies instead of the Showing, so the callback does not depend on this frame still
  // being there when the grant comes.
  const auto report = [this, item = showing.item, levelType = showing.levelType] {
    SendCollected(item, levelType);
  };
  if (co_await _services.purchases.Request({.item = showing.item,
                                            .payload = PayloadOf(showing.type, showing.item.contents),
                                            .onGranted = report})) {
    showing.result = OfferResult::Bought;
  }
}

// Reports the boosters of the pack, for the no-ads pack as well, where PayloadOf gives the days
// instead. The current count is read when the grant is reported, not when the popup opened.
void SpecialOfferService::SendCollected(const InAppItemData& item, LevelType levelType) {
  UserDataProvider& user = _services.user;
  _services.itemAnalytics.SendGetBooster({.isFree = false,
                                          .collectedType = item.id,
                                          .currentCount = user.UserData().boosterData->colorHintsCount,
                                          .addedCount = item.contents.count,
                                          .levelNum = user.GetLevelNumberByType(levelType),
                                          .placement = AnalyticsConstants::GetStarterPackKey,
                                          .itemName = AnalyticsConstants::DefaultBoosterName,
                                          .levelTypeString = ToAnalyticsWord(levelType),
                                          .levelType = levelType});
}

}  // namespace Tilvane
