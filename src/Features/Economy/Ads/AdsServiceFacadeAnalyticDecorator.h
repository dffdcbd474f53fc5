#pragma once

#include "Engine/Async/Completion.h"
#include "Engine/Async/TaskScope.h"
#include "Features/Economy/Ads/GatedAdsFacade.h"

namespace Velmora {
class IInternetReachabilityProvider;
}

namespace Tilvane {

struct AdsAnalyticsSender;

// The facade that the game gets. It reports every refused or failed show, and it owns the shows: one whose
// caller has left still runs to its end and restarts the cool-down.
class AdsServiceFacadeAnalyticDecorator : public ForwardingAdsFacade {
 public:
  AdsServiceFacadeAnalyticDecorator(AdsServiceFacade& facade, const AdsAnalyticsSender& analytics,
                                    const Velmora::IInternetReachabilityProvider& network,
                                    const INoAdsPersistentReadonly& noAds)
      : ForwardingAdsFacade(static_cast<IAdsService&>(facade)),
        _facade(facade),
        _analytics(analytics),
        _network(network),
        _noAds(noAds) {}

  using ForwardingAdsFacade::Init;
  void Init() override;
  Engine::Task<bool> ShowRewardedVideoAsync(AdsShowPayload payload) override {
    return Show(AdType::Rewarded, std::move(payload));
  }
  Engine::Task<bool> ShowInterstitialAsync(AdsShowPayload payload) override {
    return Show(AdType::Interstitial, std::move(payload));
  }

  void UpdateLevelStartTime() override { _facade.UpdateLevelStartTime(); }
  void InitLastADShowTime() override { _facade.InitLastADShowTime(); }
  void SetInterDisabledByCheats(bool isDisabled) override { _facade.SetInterDisabledByCheats(isDisabled); }
  void SetRewardedDisabledByCheats(bool isDisabled) override {
    _facade.SetRewardedDisabledByCheats(isDisabled);
  }
  void SetBannerDisabledByCheats(bool isDisabled) override { _facade.SetBannerDisabledByCheats(isDisabled); }
  bool IsInLevelAdsAvailable(std::string_view placement) const override {
    return _facade.IsInLevelAdsAvailable(placement);
  }
  bool IsInterstitialTimerBurnedOut(std::string_view placement) const override {
    return _facade.IsInterstitialTimerBurnedOut(placement);
  }
  bool IsInterstitialAdsActive() const override { return _facade.IsInterstitialAdsActive(); }
  bool HasPlayerEnoughProgressForGameplayInterstitial() const override {
    return _facade.HasPlayerEnoughProgressForGameplayInterstitial();
  }
  bool HasPlayerEnoughProgressForAds() const override { return _facade.HasPlayerEnoughProgressForAds(); }
  bool IsEnoughTimePassedSinceLevelStart() const override {
    return _facade.IsEnoughTimePassedSinceLevelStart();
  }

 private:
  using AdType = Velmora::AdElementType;

  Engine::Task<bool> Show(AdType type, AdsShowPayload payload);
  Engine::Task<> RunShow(AdType type, AdsShowPayload payload, Engine::Completion<bool> result);
  void ReportFailure(AdType type, const AdsShowPayload& payload) const;
  const char* GetFailReason(AdType type, const AdsShowPayload& payload) const;

  IAdsServiceFacade& _facade;
  const AdsAnalyticsSender& _analytics;
  const Velmora::IInternetReachabilityProvider& _network;
  const INoAdsPersistentReadonly& _noAds;
  Engine::Connection _interstitialLoaded;
  Engine::TaskScope _shows;
};

}  // namespace Tilvane
