#pragma once

#include "Engine/Async/TaskScope.h"
#include "Features/Common/Analytics/InLevelAnalyticsSender.h"
#include "Features/Common/FeatureRegistry/FeatureStatusProvider.h"
#include "Features/Economy/Currency/CurrencyRVMediator.h"
#include "Features/Economy/Shop/IShopService.h"
#include "Features/Meta/GenericGameModes/GenericGameModesDataProvider.h"
#include "Features/Modes/Trivia/World/TriviaLogicContext.h"
#include "Modules/Di/Disposable.h"

namespace Tilvane::Trivia {

// Connects a round to the economy: the coin counter, the shop, the video for coins and the stock of hints.
// While hints are switched off, the counter and the video are not part of a round.
class TriviaResourceService : public IHintStock {
 public:
  struct Services {
    CurrencyService& currency;
    CurrencyRVMediator& coinVideo;
    IShopService& shop;
    FeatureStatusProvider& features;
    InLevelAnalyticsSender& analytics;
    const TriviaProgressDataProvider& progress;
    const GenericGameModesDataProvider& settings;
    UserDataProvider& user;
  };

  explicit TriviaResourceService(Services& services) : _services(services) {}

  // Shows the coin counter over the screen until Stop.
  void Initialize(UIScreen& screen);
  void Stop();

  void RequestRewardedVideo();
  void OnShopOpenRequest();
  bool IsBusy() const { return !_shop.IsIdle() || !_video.IsIdle(); }

  int HintAmount() const override;
  void UpdateColorHintBalance(bool isHintSpend) override;

  Engine::Signal<> OnCurrencyBalanceChanged;  // after the shop and after a video

 private:
  bool IsShopInteractable() const;
  Engine::Task<> ShowShop();
  Engine::Task<> ShowRewardedVideo();

  Services& _services;
  UIScreen* _screen = nullptr;
  Velmora::Disposable _counterAllowed;
  Engine::Connection _counterClicked;
  Engine::TaskScope _shop, _video;
};

}  // namespace Tilvane::Trivia
