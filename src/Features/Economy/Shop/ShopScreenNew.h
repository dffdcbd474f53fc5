/*
 * Declares the shop screen that ShopService loads while coins are enabled. It leaves Refresh as
 * the base's empty method, so the cards stay as Initialize filled them, also after a purchase.
 */
#pragma once

#include "Features/Common/Analytics/InLevelAnalyticsSender.h"
#include "Features/Common/User/UserDataProvider.h"
#include "Features/Economy/Currency/CurrencyRVMediator.h"
#include "Features/Economy/Shop/ShopItemsProvider.h"
#include "Features/Economy/Shop/ShopScreenBase.h"

namespace Tilvane {

// The coin shop: six cards, and coins for a video.
class ShopScreenNew : public ShopScreenBase {
 public:
  ShopScreenNew(const ShopItemsProvider& items, CurrencyRVMediator& videos, InLevelAnalyticsSender& analytics,
                UserDataProvider& user)
      : _items(items), _videos(videos), _analytics(analytics), _user(user) {}

  void Initialize() override;
  void ShowSample(Velmora::IFactory&) override { Initialize(); }

 private:
  void FillSlot(std::size_t index, const InAppItemData& item);
  Engine::Task<> ShowVideo();

  // The four services are borrowed and must outlive the screen.
  const ShopItemsProvider& _items;
  CurrencyRVMediator& _videos;
  InLevelAnalyticsSender& _analytics;
  UserDataProvider& _user;
  std::vector<Engine::Connection> _clicks;
};

}  // namespace Tilvane
