/*
 * Takes a purchase from the order to the flight of its coins. Request starts Run and waits for the
 * outcome, and Run asks the store, which replies twice: with an answer to the callback and with a
 * signal that OnGranted turns into records. Both replies meet in a shared Purchase, which _current
 * refers to while they are awaited. A grant that fits no running purchase takes its contents from
 * the configuration.
 */
#include "Features/Economy/Purchases/PurchaseService.h"

#include "Features/Common/Logging/Logger.h"
#include "Features/Common/Screens/UIScreen.h"
#include "Features/Common/User/UserDataProvider.h"
#include "Features/Economy/Currency/CurrencyService.h"
#include "Features/Economy/NoAds/NoAdsPersistent.h"
#include "Features/Economy/Purchases/InappsPopups.h"

namespace Tilvane {

// The state of one purchase, shared by Request, Run and the two replies of the store.
struct PurchaseService::Purchase {
  // The grant and the answer may arrive in either order.
  bool IsSettled() const { return answer && (!*answer || isGranted); }

  PurchaseOrder order;
  // Empty until the callback has run. False settles the purchase at once, true only together with
  // isGranted.
  std::optional<bool> answer;
  bool isGranted = false;
};

// Subscribes here and not in Initialize, so that OnGranted is already listening when the store
// starts.
PurchaseService::PurchaseService(Velmora::IStore& store, Records& records, const IConfigsProvider& configs,
                                 InappsPopups& popups, CurrencyService& currency, Engine::Loop& loop)
    : _store(store),
      _records(records),
      _configs(configs),
      _popups(popups),
      _currency(currency),
      _loop(loop),
      _granted(store.FiredStoreItemOpened.Subscribe([this](const auto& payload) { OnGranted(payload); })) {}

Engine::Task<bool> PurchaseService::Request(PurchaseOrder order) {
  const Velmora::InAppItem* product = _store.FindProduct(order.item.id);
  if (!product) Logger().Error("InAppItem is null for item ID: {0}", order.item.id);
  // Nothing is awaited between this test and the start of the work, so a second request on the
  // same thread can't slip in.
  if (!product || IsBusy()) co_return false;
  order.payload.productId = product->id;
  const auto purchase = std::make_shared<Purchase>(std::move(order));
  _work.Start(Run(purchase, *product));
  // The second condition ends the wait if Run stops without having settled the purchase. The
  // popups aren't waited for.
  co_await _loop.Until([&] { return purchase->IsSettled() || !IsBusy(); });
  co_return purchase->isGranted;
}

Engine::Task<> PurchaseService::UntilIdle() {
  co_await _loop.Until([this] { return !IsBusy(); });
}

// Both parameters are held by value, so they last as long as the coroutine, even when the caller
// of Request has gone.
Engine::Task<> PurchaseService::Run(std::shared_ptr<Purchase> purchase, Velmora::InAppItem product) {
  const PurchaseOrder& order = purchase->order;
  _current = purchase;
  // Holds the purchase weakly, so an answer that comes after it has been dropped changes nothing.
  _store.RequestPurchase(product, order.payload, [weak = _current](bool isSuccess) {
    if (const auto waiting = weak.lock()) waiting->answer = isSuccess;
  });
  co_await _loop.Until([&] { return purchase->IsSettled(); });
  _current.reset();
  // The grant decides, not the answer: an item that has arrived by now counts as bought even if
  // the store answered false.
  if (!purchase->isGranted) co_return co_await _popups.ShowErrorPopup();

  if (order.onGranted) order.onGranted();
  co_await _popups.ShowPurchaseCompletePopup(order.item);
  // Looked up only after the confirmation has closed, since the screen may have gone meanwhile;
  // the flight then gets a null screen.
  UIScreen* screen = order.screen.expired() ? nullptr : order.screen.lock()->Find<UIScreen>();
  co_await _currency.OverlayService().AnimateFlyOverScreen(screen, order.item.contents.currencyNum);
}

void PurchaseService::OnGranted(const Velmora::InAppPurchasePayload& payload) {
  // The running purchase brings what was shown, even if the configuration has changed since.
  const auto current = _current.lock();
  // Only the first grant of the ordered product belongs to the order. A repeated one, or one for
  // another product, is looked up below.
  if (current && !current->isGranted && current->order.payload.productId == payload.productId) {
    current->isGranted = true;
    Grant(payload, current->order.item.contents);
  } else if (const auto contents =
                 FindContents(_configs.GetConfig().data.configs, payload.place, payload.productId)) {
    Grant(payload, *contents);
    // Run animates coins only for its own order, so the overlay is updated directly for this
    // grant.
    _currency.OverlayService().UpdateState();
  } else {
    Logger().Warning("ShopService Couldn't find rewards for inapp {0}", payload.productId);
  }
  // Reached for a product without known contents too, so the handlers of Granted hear of that
  // grant as well.
  _records.user.Save();
  Granted(payload);
  _records.storage.Flush();
}

void PurchaseService::Grant(const Velmora::InAppPurchasePayload& payload, const PurchaseContents& contents) {
  Record::BoosterData& boosters = *_records.user.UserData().boosterData;
  boosters.ChangeColorHint(contents.count);
  boosters.ChangeCategoryHint(contents.categoryHints);
  // Only the shop itself books coins as shop coins; a renewal counts as a special offer, whichever
  // list its product came from.
  if (payload.place == PurchasePlace::Shop) {
    _records.coins.AddFromShop(contents.currencyNum);
  } else {
    _records.coins.AddFromSpecialOffer(contents.currencyNum);
  }
  // Without this return, buying hints or coins alone would activate a period of 0 days.
  if (contents.noAdsDays == 0) return;
  // An active period is only logged. The days just bought are activated all the same.
  if (_records.noAds.IsActive()) {
    Logger().Error("NoAds tried to activate, but it's already active {0}, {1}, {2}", payload.productId,
                   contents.noAdsDays, _records.noAds.ActiveID());
  }
  _records.noAds.Activate(payload.productId, contents.noAdsDays);
}

}  // namespace Tilvane
