/*
 * Answers each question of the ads facade with no and ignores each command, so a test overrides
 * just what it needs. The three state getters go through the virtual ready methods, which keeps a
 * state and its ready flag in agreement in derived classes too.
 */
#pragma once

#include "Features/Economy/Ads/IAdsServiceFacade.h"

namespace Tilvane {

// Has no ads and allows none. Tests derive from it.
class AdsServiceFacadeNull : public IAdsServiceFacade {
  using AdsStates = Velmora::AdsStates;

 public:
  bool BannerReady() const override { return false; }
  bool RewardedReady() const override { return false; }
  bool InterReady() const override { return false; }
  // A test that overrides RewardedReady to return true gets LoadedSuccess here without overriding
  // this method.
  AdsStates RewardState() const override { return StateOf(RewardedReady()); }
  AdsStates InterState() const override { return StateOf(InterReady()); }
  AdsStates BannerState() const override { return StateOf(BannerReady()); }
  void Init() override {}
  void Init(const Velmora::AdsFloorLogicConfig&) override {}
  // The callback isn't kept, so it hears nothing unless a derived class stores it.
  void SetCallback(Velmora::IAdsInfoUpdateCallback&) override {}
  void SetAdvertisingSelectionConfig(const Velmora::AdsElementsCompareConfig&) override {}
  bool RuntimeUpdateUnitIds(const Velmora::AdsUnitIdsConfig&) override { return false; }
  // Both shows end with false without waiting for anything, as if no ad had been watched.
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
  // There is no state in between: what isn't ready counts as failed, not as still loading.
  static AdsStates StateOf(bool isReady) {
    return isReady ? AdsStates::LoadedSuccess : AdsStates::LoadedFailed;
  }
};

}  // namespace Tilvane
