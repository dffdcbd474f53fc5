/*
 * Declares the facade that answers whether an ad may be shown and passes permitted shows to the ad
 * service. Readiness and state queries go to the service, while the gates are worked out from the
 * rules, the player's progress and two time stamps. Init has to run before the gates mean
 * anything, because it fills the rules they read.
 */
#pragma once

#include <limits>

#include "Features/Common/Config/Sections/Ads.h"
#include "Features/Economy/Ads/IAdsServiceFacade.h"

namespace Engine {
class Loop;
}

namespace Velmora {
class IMediationSdk;
}

namespace Tilvane {

class AdsDataRepository;
class IConfigsProvider;
class INoAdsPersistentReadonly;
class ITriviaLevelProgress;
class UserDataProvider;

// The game's rules for ads: who sees which, and how often. It keeps the configuration that it finds at Init.
class AdsServiceFacade : public IAdsServiceFacade, public Velmora::IAdsInfoUpdateCallback {
 public:
  // Holds references only, so the objects behind them must outlive the facade, even though the
  // struct itself is copied.
  struct Services {
    Engine::Loop& loop;
    UserDataProvider& user;
    const IConfigsProvider& configs;
    INoAdsPersistentReadonly& noAds;
    ITriviaLevelProgress& trivia;
    AdsDataRepository& adsData;
    Velmora::IMediationSdk& sdk;
  };

  AdsServiceFacade(Velmora::IAdsService& adsService, const Services& services)
      : _services(services), _adsService(adsService) {}

  void Init() override;
  // The start-up gives the floors to the ad service.
  void Init(const Velmora::AdsFloorLogicConfig&) override { Init(); }
  void InitLastADShowTime() override;
  // Restarts the wait that IsEnoughTimePassedSinceLevelStart measures. Until the first call the
  // level counts as started infinitely long ago, and that gate is open.
  void UpdateLevelStartTime() override { _levelStartTime = Now(); }

  bool BannerReady() const override { return _adsService.BannerReady(); }
  bool RewardedReady() const override {
    // With _selectActiveAds on, a loaded interstitial is enough for a rewarded show to count as
    // ready.
    return _adsService.RewardedReady() || (_selectActiveAds && InterReady());
  }
  bool InterReady() const override { return _adsService.InterReady(); }
  Velmora::AdsStates RewardState() const override { return _adsService.RewardState(); }
  Velmora::AdsStates InterState() const override { return _adsService.InterState(); }
  Velmora::AdsStates BannerState() const override { return _adsService.BannerState(); }

  // Init passes the facade itself here, which is how revenue figures come back to OnEcpmReceived.
  void SetCallback(Velmora::IAdsInfoUpdateCallback& callback) override { _adsService.SetCallback(callback); }
  void SetAdvertisingSelectionConfig(const Velmora::AdsElementsCompareConfig& config) override {
    _adsService.SetAdvertisingSelectionConfig(config);
  }
  bool RuntimeUpdateUnitIds(const Velmora::AdsUnitIdsConfig& unitIds) override {
    return _adsService.RuntimeUpdateUnitIds(unitIds);
  }

  Engine::Task<bool> ShowRewardedVideoAsync(AdsShowPayload payload) override;
  // The caller tests the player's progress. An attempt that fails restarts the cool-down too.
  Engine::Task<bool> ShowInterstitialAsync(AdsShowPayload payload) override;
  void ShowBanner() override;
  void HideBanner() override { _adsService.HideBanner(); }

  bool IsInLevelAdsAvailable(std::string_view placement) const override;
  bool IsInterstitialTimerBurnedOut(std::string_view placement) const override;
  bool IsInterstitialAdsActive() const override { return _rules.gameplayInterEnabled.defaultValue; }
  bool HasPlayerEnoughProgressForGameplayInterstitial() const override;
  bool HasPlayerEnoughProgressForAds() const override {
    // Strictly greater, unlike the gameplay gate, which uses >=. If both minimums are 5, a
    // progress of 5 passes the gameplay gate but not this one.
    return Progress() > _rules.adMinimumLevel.defaultValue;
  }
  bool IsEnoughTimePassedSinceLevelStart() const override;

  void SetInterDisabledByCheats(bool isDisabled) override { _isDisabledByCheats.interstitial = isDisabled; }
  void SetRewardedDisabledByCheats(bool isDisabled) override { _isDisabledByCheats.rewarded = isDisabled; }
  void SetBannerDisabledByCheats(bool isDisabled) override { _isDisabledByCheats.banner = isDisabled; }

  void OnEcpmReceived(double ecpm, Velmora::AdElementType, const std::string&) override;

 protected:
  // Protected because the analytic decorator reads noAds from it to name the reason for a failure.
  const Services _services;

 private:
  // Subtracting minus infinity from a finite time gives plus infinity, so a stamp that was never
  // set passes any finite interval without a special case.
  static constexpr double Never = -std::numeric_limits<double>::infinity();

  double Now() const;    // on the device's clock
  int Progress() const;  // in levels or in trivia, whichever is further

  Velmora::IAdsService& _adsService;
  Config::ApplovinData _rules;
  bool _selectActiveAds = false;
  double _lastADShowTime = Never;
  double _levelStartTime = Never;
  // Read by the show methods alone. The readiness and availability queries ignore these switches,
  // so they can say yes to a show that is then skipped or refused.
  Velmora::PerFormat<bool> _isDisabledByCheats;
  Engine::Connection _noAdsChanged, _interstitialLoaded;
};

}  // namespace Tilvane
