/*
 * Joins the video to its payment: coins are granted only after ShowRewardAd has answered true.
 */
#include "Features/Economy/Currency/CurrencyRVMediator.h"

#include "Features/Economy/Currency/RewardAdsController.h"

namespace Tilvane {

Engine::Task<bool> CurrencyRVMediator::Use(AnalyticsLevelType levelType) {
  if (!IsAvailable() || IsAlreadyShowing()) co_return false;
  // Held until the coroutine ends, whichever way, so a second call meanwhile answers false.
  const auto showing = _showing.Take();
  if (!co_await _ads.ShowRewardAd("coins_rewarded", levelType)) co_return false;
  _service.RV().Use();
  co_return true;
}

}  // namespace Tilvane
