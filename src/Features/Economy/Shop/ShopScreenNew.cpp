/*
 * Fills the scene's card slots with the coin packs on sale and offers coins for watching a video.
 * Initialize pairs items with slots and connects the buttons. A tap on a card only raises
 * OnPurchase, and the subscriber does the buying; the video runs here instead, as a task started
 * on the screen's own object.
 */
#include "Features/Economy/Shop/ShopScreenNew.h"

#include "Engine/Widgets/Image.h"
#include "Engine/Widgets/Label.h"
#include "Features/Common/Logging/Logger.h"
#include "Features/Economy/Currency/CurrencyRVButton.h"
#include "Modules/Tools/StringExtensions.h"

namespace Tilvane {

void ShopScreenNew::Initialize() {
  Velmora::ILogger& logger = Logger();
  const std::vector<InAppItemData> items = _items.GetShopItems(true);
  const auto& slots = Object().Get("itemsRoot").Children();
  if (items.size() > slots.size()) {
    logger.Error("ShopScreenNew shop config has more items that can be filled in the new shop, {0} vs {1}",
                 items.size(), slots.size());
  }
  for (std::size_t i = 0; i < slots.size(); ++i) {
    // Items and slots pair by index, so an item without coins hides its slot and the next one
    // doesn't move up: with 100, 0 and 500 coins the second slot is off and the third shows 500.
    if (i < items.size() && items[i].contents.currencyNum > 0) {
      FillSlot(i, items[i]);
    } else {
      logger.Error("ShopScreenNew couldn't fill all items in shop, {0} vs {1}", items.size(), slots.size());
      slots[i]->SetActive(false);
    }
  }

  CurrencyService& coins = _videos.Service();
  Object().Get<Engine::Label>("videoCoins").SetText(Velmora::CurrencyToText(coins.RV().RewardNum()));
  Object().Get<CurrencyRVButton>("videoButton").Init(coins);
  OnClick("videoButton", [this] {
    if (_videos.IsAvailable()) Object().Work().Start(ShowVideo());
  });
}

void ShopScreenNew::FillSlot(std::size_t index, const InAppItemData& item) {
  Engine::SceneObject& slot = *Object().Get("itemsRoot").Children()[index];
  slot.Rename(item.id);
  if (!item.picture.empty()) slot.Get<Engine::Image>("icon").SetAddress(item.picture);
  slot.Get<Engine::Label>("currencyNum").SetText(Velmora::CurrencyToText(item.contents.currencyNum));
  slot.Get<Engine::Label>("price").SetText(item.price);
  slot.Get("bestDeal").SetActive(item.isBestDeal);
  slot.Get("popularDeal").SetActive(item.isPopularDeal);
  // The handler copies the item, since the list it came from ends with Initialize.
  _clicks.push_back(
      slot.Get<Engine::Button>("buyButton").Clicked.Subscribe([this, item] { OnPurchase(item); }));
}

Engine::Task<> ShopScreenNew::ShowVideo() {
  InteractivityBlocker.Block(this);
  // Runs on each way out, also the early return below. The screen may be gone by then, and its
  // blocker with it, hence the weak check.
  const Velmora::Disposable unblock([this, alive = Object().Weak()] {
    if (!alive.expired()) InteractivityBlocker.Unblock(this);
  });
  if (!co_await _videos.Use(AnalyticsLevelType::standard)) co_return;
  CurrencyService& coins = _videos.Service();
  const int reward = coins.RV().RewardNum();
  co_await coins.OverlayService().AnimateFlyOverScreen(this, reward);
  _analytics.SendGetBooster({.collectedType = AnalyticsConstants::AdRewardedKey,
                             .currentCount = coins.Core().Balance(),
                             .addedCount = reward,
                             .levelNum = _user.GetLevelNumberByType(LevelType::Default),
                             .placement = AnalyticsConstants::GetFromShopKey,
                             .itemName = AnalyticsConstants::Coins});
}

}  // namespace Tilvane
