#pragma once

#include <string_view>

#include "Engine/Core/Signal.h"
#include "Modules/Ads/AdsService.h"

namespace Tilvane {

using Velmora::AdsShowPayload;

// The game's only way to advertising: the ad service with the game's gates and cool-downs on top. Rewarded
// videos are requested through RewardAdsController.
class IAdsServiceFacade : public Velmora::IAdsService {
 public:
  Engine::Signal<double> InterstitialAdLoaded;  // with the ad's revenue

  virtual bool IsInLevelAdsAvailable(std::string_view placement) const = 0;  // a break may start now
  virtual void UpdateLevelStartTime() = 0;
  virtual void InitLastADShowTime() = 0;  // when start-up is complete

  virtual void SetInterDisabledByCheats(bool isDisabled) = 0;
  virtual void SetRewardedDisabledByCheats(bool isDisabled) = 0;  // videos are skipped and count as watched
  virtual void SetBannerDisabledByCheats(bool isDisabled) = 0;

  virtual bool IsInterstitialTimerBurnedOut(std::string_view placement) const = 0;  // its cool-down is over
  virtual bool IsInterstitialAdsActive() const = 0;  // the remote switch for in-level interstitials
  virtual bool HasPlayerEnoughProgressForGameplayInterstitial() const = 0;
  virtual bool HasPlayerEnoughProgressForAds() const = 0;  // menus ask before their interstitials
  virtual bool IsEnoughTimePassedSinceLevelStart() const = 0;
};

}  // namespace Tilvane
