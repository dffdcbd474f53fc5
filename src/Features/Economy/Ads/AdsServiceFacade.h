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

// Has no ads and allows none. Stand-ins derive from it.
class AdsServiceFacadeNull : public IAdsServiceFacade {
  using AdsStates = Velmora::AdsStates;

 public:
  bool BannerReady() const override { return false; }
  bool RewardedReady() const override { return false; }
  bool InterReady() const override { return false; }
  AdsStates RewardState() const override { return StateOf(RewardedReady()); }
  AdsStates InterState() const override { return StateOf(InterReady()); }
  AdsStates BannerState() const override { return StateOf(BannerReady()); }
  void Init() override {}
  void Init(const Velmora::AdsFloorLogicConfig&) override {}
  void SetCallback(Velmora::IAdsInfoUpdateCallback&) override {}
  void SetAdvertisingSelectionConfig(const Velmora::AdsElementsCompareConfig&) override {}
  bool RuntimeUpdateUnitIds(const Velmora::AdsUnitIdsConfig&) override { return false; }
  Engine::Task<bool> ShowRewardedVideoAsync(AdsShowPayload) override { co_return false; }
  Engine::Task<bool> ShowInterstitialAsync(AdsShowPayload) override { co_return false; }
  void ShowBanner() override {}
  void HideBanner() override {}
  bool IsInLevelAdsAvailable(std::string_view) const override { return false; }
  void UpdateLevelStartTime() override {}
  void InitLastADShowTime() override {}
  void SetInterDisabledByCheats(bool) override {}
  void SetRewardedDisabledByCheats(bool) override {}
  void SetBannerDisabledByCheats(bool) override {}
  bool IsInterstitialTimerBurnedOut(std::string_view) const override { return false; }
  bool IsInterstitialAdsActive() const override { return false; }
  bool HasPlayerEnoughProgressForGameplayInterstitial() const override { return false; }
  bool HasPlayerEnoughProgressForAds() const override { return false; }
  bool IsEnoughTimePassedSinceLevelStart() const override { return false; }

 private:
  static AdsStates StateOf(bool isReady) {
    return isReady ? AdsStates::LoadedSuccess : AdsStates::LoadedFailed;
  }
};

}  // namespace Tilvane
