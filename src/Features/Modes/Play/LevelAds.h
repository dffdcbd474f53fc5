#pragma once

#include <memory>

#include "Features/Common/Analytics/InLevelAnalyticsSender.h"
#include "Features/Common/Analytics/LevelAnalyticsSender.h"
#include "Features/Common/FeatureRegistry/FeatureStatusProvider.h"
#include "Features/Economy/Ads/Interstitials.h"
#include "Features/Economy/Currency/CurrencyRVMediator.h"
#include "Features/Economy/Currency/RewardAdsController.h"
#include "Features/Economy/NoAds/NoAdsPersistent.h"
#include "Features/Economy/Shop/IShopService.h"
#include "Features/Puzzle/GameScreen/GameFieldHandler.h"
#include "Modules/Di/Disposable.h"

namespace Tilvane {

// The ads and coins of one level: ad breaks, the interstitials on the ways out, the coin counter, the shop
// and coins for a video. The level's clocks stand still while an ad is shown.
class LevelAds {
 public:
  struct Services {
    IAdsServiceFacade& ads;
    Interstitials& interstitials;
    CurrencyRVMediator& coinVideo;
    RewardAdsController& videos;
    IShopService& shop;
    const INoAdsPersistentReadonly& noAds;
    FeatureStatusProvider& features;
    LevelAnalyticsSender& levelAnalytics;
    InLevelAnalyticsSender& itemAnalytics;
    UserDataProvider& user;
    const IConfigsProvider& configs;
    Engine::Loop& loop;
  };

  explicit LevelAds(Services& services) : _services(services) {}

  // Both must outlive this object.
  void Initialize(GameplayScreen& screen, GameFieldHandler& field);

  void OnCategoryComplete(bool isLevelComplete);

  // The level is over: ends a running ad break, and neither a break nor a video starts any more.
  void Stop();

  Engine::Task<> ShowRestartInterstitial();
  void StartMainMenuInterstitial();

  // The coin counter takes no taps as long as the handle is kept.
  [[nodiscard]] std::shared_ptr<void> BlockCoinCounter(const void* source);

 private:
  void TryShowInGameAds(bool isLevelCompleted);
  Engine::Task<> ShowInLevelInterstitial();
  AdsShowPayload AdAt(std::string placement) const;
  Engine::Task<> ShowVideoForCoins();
  Engine::Task<> OpenShop();
  void UpdateShopView();

  const Config::ApplovinData& Settings() const {
    return _services.configs.GetConfig().data.configs.applovinAds;
  }
  ICurrencyOverlayService& CoinCounter() const { return _services.coinVideo.Service().OverlayService(); }

  Services& _services;
  GameplayScreen* _screen = nullptr;
  GameFieldHandler* _field = nullptr;
  bool _followsSwaps = false;  // or else completed categories
  bool _isStopped = false;
  Velmora::Disposable _coinCounterAllowed;
  Engine::Connection _videoClicked, _shopClicked, _counterClicked;
  Engine::TaskScope _adBreak, _video, _shop;
};

}  // namespace Tilvane
