#pragma once

#include "Engine/Core/Holds.h"
#include "Features/Common/Level/AnalyticsLevelType.h"
#include "Features/Economy/Currency/CurrencyService.h"

namespace Tilvane {

class RewardAdsController;

// Shows a video for coins, one at a time.
class CurrencyRVMediator {
 public:
  CurrencyRVMediator(RewardAdsController& ads, CurrencyService& service) : _ads(ads), _service(service) {}

  bool IsButtonEnabled() const { return _service.RV().IsGameButtonEnabled(); }
  bool IsAvailable() const { return _service.RV().IsAvailable(); }
  Velmora::DateTime ResetTime() const { return _service.RV().ResetTime(); }
  bool IsAlreadyShowing() const { return _showing.IsAny(); }
  CurrencyService& Service() const { return _service; }

  // True when the video was watched and its coins are saved. The caller lets RV().RewardNum() of them fly.
  Engine::Task<bool> Use(AnalyticsLevelType levelType);

 private:
  RewardAdsController& _ads;
  CurrencyService& _service;
  Engine::Holds _showing;
};

}  // namespace Tilvane
