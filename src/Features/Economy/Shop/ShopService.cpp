/*
 * Opens the shop, sells what the player taps and reports both to analytics. RequestShopView lets
 * one request in at a time and checks status, config, connection and catalogue; ShowShopView then
 * loads the screen and waits until it is closed or gone, while Buy runs beside it for a tapped
 * item. Initialize has to run first, because the catalogue only becomes ready through the store's
 * Ready signal subscribed there. The screen can vanish during a purchase, so Buy checks for it
 * again after each wait.
 */
#include "Features/Economy/Shop/ShopService.h"

#include "Engine/Core/EnumName.h"
#include "Features/Common/Logging/Logger.h"
#include "Features/Economy/Shop/ShopScreenBase.h"

namespace Tilvane {

namespace Words = AnalyticsConstants;

namespace {

// Names one kind of content even for a mixed pack: coins win over days without ads, and these over
// hints. 30 days with 5 hints become "no_ads_hints" with a count of 30, so the 5 isn't sent.
Velmora::InAppPurchasePayload PayloadOf(const PurchaseContents& contents) {
  const auto payload = [](const char* itemName, int itemCount) {
    return Velmora::InAppPurchasePayload{.place = PurchasePlace::Shop,
                                         .type = Words::DefaultBoosterName,
                                         .content = Words::DefaultBoosterName,
                                         .itemName = itemName,
                                         .itemCount = itemCount};
  };
  if (contents.currencyNum > 0) return payload(Words::Coins, contents.currencyNum);
  if (contents.noAdsDays > 0)
    return payload(contents.count > 0 ? "no_ads_hints" : "no_ads", contents.noAdsDays);
  return payload(Words::DefaultBoosterName, contents.count);
}

}  // namespace

void ShopService::Initialize() {
  _ready = _selling.store.Ready.Subscribe([this] {
    _selling.items.Initialize(_config.Config().shopItems);
    _isCatalogueReady = !_config.Config().shopItems.empty();
  });
  _granted = _selling.purchases.Granted.Subscribe([this](const auto&) { OnBoosterCountChanged(); });
  _noAdsList = _selling.noAdsLink.RequestNoAdsShopList.Subscribe([this](std::vector<InAppItemData>& list) {
    for (const InAppItemData& item : _selling.items.GetShopItems(true)) {
      if (item.contents.noAdsDays > 0) list.push_back(item);
    }
  });
  _analytics.purchases->Initialize();
  _features.RegisterFeature(*this);
}

// Coins lift the level requirement: with a minLevel of 10, a player who hasn't passed it stays
// Pending only while the currency is off.
void ShopService::UpdateFeatureStatus() {
  if (!_config.Config().enabled) {
    _status = FeatureStatus::Disabled;
  } else if (_user.HasPassed(_config.Config().minLevel) || _currency.IsEnabled()) {
    _status = _user.UserData().shopNotifierShown ? FeatureStatus::Active : FeatureStatus::UpdateAvailable;
  } else {
    _status = FeatureStatus::Pending;
  }
}

Engine::Task<> ShopService::RequestShopView(std::string placement, LevelType) {
  if (_requests.IsAny()) co_return;
  // Declared before the request's hold and so destroyed after it: OnShopClosed fires when a new
  // request can be taken again, and also when no screen was shown.
  const Velmora::Disposable closed([this] { OnShopClosed(); });
  const auto request = _requests.Take();
  try {
    UpdateFeatureStatus();
    const bool isOnline = _selling.internet.IsReachable();
    if (!IsUsable(_status)) {
      Logger().Warning("Shop feature is not active. Current status: {0}", Engine::NameOf(_status));
    } else if (IsConfigValid() && isOnline && _isCatalogueReady) {
      co_await ShowShopView({.name = "Shop", .placement = placement});
    } else {
      // An invalid config, a missing connection and an unready catalogue all end here, with the
      // same popup.
      Logger().Warning(
          "No internet connection, cannot show shop view with internet reachability: {0}, and in-app "
          "purchases initialized: {1}",
          isOnline, _isCatalogueReady);
      co_await _selling.popups.ShowErrorPopup();
    }
  } catch (const std::exception& error) {
    Logger().Error("Error in RequestShopView: {0}", error.what());
  }
}

bool ShopService::IsConfigValid() const {
  const auto refuse = [](const char* error) {
    Logger().Error(error);
    return false;
  };
  if (_config.Config().shopItems.empty()) return refuse("Invalid shop, zero items");
  for (const auto& element : _config.Config().shopItems) {
    // Items of an undefined category are passed over; a single other item that doesn't match the
    // coin setting refuses the whole shop.
    const bool isSkipped = ShopItemsProvider::GetItemType(element) == InappsItemCategory::Undefined;
    if (isSkipped || element.HasCurrency() == _currency.IsEnabled()) continue;
    return refuse(_currency.IsEnabled() ? "Invalid shop, currency is enabled, but shop doesn't have it"
                                        : "Invalid shop, currency is disabled, but shop has it");
  }
  return true;
}

Engine::Task<> ShopService::ShowShopView(ScreenEvent event) {
  // Comes before the update, which reads shopNotifierShown to tell Active from UpdateAvailable.
  if (!_user.UserData().shopNotifierShown) _user.SetShopAsOpened();
  UpdateFeatureStatus();
  _analytics.screens.SendScreenShowEvent(event);
  const auto screens = _factory.Create<IScreenService>();
  const auto screen = co_await screens->LoadScreenAssetAsync<ShopScreenBase>(
      _currency.IsEnabled() ? "ShopScreenNew" : "ShopScreen", ScreenLocation::PopupContainer);
  if (!screen) throw std::runtime_error("The shop's screen can't be loaded.");
  const Velmora::Disposable counter = BorrowCoinCounter(*screen);
  screen->Initialize();
  OnShopOpened();

  // The handlers below capture these locals by reference. Locals go in reverse order, so the
  // connections end before the flag and the purchase scope they use.
  bool isClosed = false;
  Engine::TaskScope buying;
  const Engine::Connection closed = screen->OnClose.Subscribe([&] { isClosed = true; });
  const Engine::Connection chosen = screen->OnPurchase.Subscribe([&](const InAppItemData& item) {
    // A tap during a purchase, here or elsewhere, is dropped before it is reported.
    if (!buying.IsIdle() || _selling.purchases.IsBusy()) return;
    _analytics.screens.SendScreenActionEvent(event, "item_click");
    buying.Start(Buy(*screen, item));
  });
  co_await _loop.Until([&] { return isClosed || !screen; });
  _analytics.screens.SendScreenActionEvent(event, Words::ActionClose);
}

// The counter shows above the shop and takes no taps.
Velmora::Disposable ShopService::BorrowCoinCounter(ShopScreenBase& screen) {
  ICurrencyOverlayService& counter = _currency.OverlayService();
  counter.ConnectToScreen(screen);
  counter.ChangeLocationToOverPopups();
  counter.InteractivityBlocker.Block(this);
  // Undoes the loan when ShowShopView ends, also if the screen's Initialize throws.
  return Velmora::Disposable([this, &counter] {
    counter.InteractivityBlocker.Unblock(this);
    counter.ChangeLocationToUnderPopups();
  });
}

Engine::Task<> ShopService::Buy(ShopScreenBase& screen, InAppItemData item) {
  if (!_selling.internet.IsReachable()) {
    Logger().Warning("No internet connection, cannot proceed with purchase");
    co_return co_await _selling.popups.ShowErrorPopup();
  }
  if (item.contents.noAdsDays > 0 && _selling.noAds.IsActive()) {
    Logger().Error("User tried to buy noads when other noads is active, {0}, {1}", item.id,
                   _selling.noAds.ActiveID());
    co_return co_await _selling.popups.ShowErrorPopup();
  }
  // Taken before the purchase starts to wait, since the reference to the screen may dangle
  // afterwards.
  const auto alive = screen.Object().Weak();
  screen.ShowFade();
  co_await _selling.purchases.Request(
      {item, PayloadOf(item.contents), [this, item] { SendCollected(item); }, alive});
  if (!alive.expired()) screen.HideFade();
  // The fade is lifted before this wait, and the screen can go during it, so the check is repeated
  // before Refresh.
  co_await _selling.purchases.UntilIdle();
  if (!alive.expired()) screen.Refresh();
}

void ShopService::SendCollected(const InAppItemData& item) {
  // A pack with coins is reported by its coins alone: 1000 coins with 5 hints give an addedCount
  // of 1000.
  const bool hasCoins = item.contents.currencyNum > 0;
  _analytics.items.SendGetBooster(
      {.isFree = false,
       .collectedType = item.id,
       .currentCount = hasCoins ? _currency.Core().Balance() : _user.UserData().boosterData->colorHintsCount,
       .addedCount = hasCoins ? item.contents.currencyNum : item.contents.count,
       .levelNum = _user.GetLevelNumberByType(LevelType::Default),
       .placement = Words::GetFromShopKey,
       .itemName = hasCoins ? Words::Coins : Words::DefaultBoosterName});
}

}  // namespace Tilvane
