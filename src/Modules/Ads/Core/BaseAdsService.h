/*
 * Holds what an ad service needs whatever its mediation: the elements, the shared services, and
 * the common entry points for showing. Readiness is asked of the elements, whereas the load states
 * come from the states service. A subclass supplies InternalInit and has to call OnInitComplete
 * afterwards, as the elements are neither initialised nor loaded before that.
 */
#pragma once

#include "Engine/Core/Signal.h"
#include "Modules/Ads/Core/AdElement.h"
#include "Modules/Ads/Core/AdsElementsComparer.h"
#include "Modules/Ads/Core/AdsStatesService.h"

namespace Velmora {

class AdsSessionTracker;
class IApplicationEventsListenerCollector;
class NeftaUnitIdsProvider;

// The ad service without its mediation: one element for each format, and the way of a show.
class BaseAdsService : public IAdsService {
 public:
  // The struct is copied into the service, but its members are references, so everything behind
  // them must outlive the service.
  struct Services {
    const AdsSettings& settings;
    IAnalyticsService& analytics;
    AdsSessionTracker& sessionTracker;
    IApplicationEventsListenerCollector& applicationEvents;
    AdsStatesService& states;
    NeftaUnitIdsProvider& unitIds;
  };

  // Ownership passes to the service. All three must be set, because the readiness getters and
  // OnInitComplete dereference them without a check.
  struct Elements {
    std::unique_ptr<BaseFullScreenElement> interstitial, rewarded;
    std::unique_ptr<BaseBannerElement> banner;
  };

  bool BannerReady() const override { return _elements.banner->IsReady(); }
  bool RewardedReady() const override { return _elements.rewarded->IsReady(); }
  bool InterReady() const override { return _elements.interstitial->IsReady(); }
  AdsStates RewardState() const override { return _services.states.State(AdElementType::Rewarded); }
  AdsStates InterState() const override { return _services.states.State(AdElementType::Interstitial); }
  AdsStates BannerState() const override { return _services.states.State(AdElementType::Banner); }

  // Runs the other overload with a default-constructed floor configuration.
  void Init() override { Init({}); }
  void Init(const AdsFloorLogicConfig& floors) override;
  // Keeps the address, so the callback must live as long as it is in use. To reach the elements it
  // has to be set before OnInitComplete.
  void SetCallback(IAdsInfoUpdateCallback& callback) override { _callback = &callback; }
  void SetAdvertisingSelectionConfig(const AdsElementsCompareConfig& config) override {
    _comparer.UpdateConfig(config);
  }
  bool RuntimeUpdateUnitIds(const AdsUnitIdsConfig& unitIds) override;

  Engine::Task<bool> ShowRewardedVideoAsync(AdsShowPayload payload) override;
  Engine::Task<bool> ShowInterstitialAsync(AdsShowPayload payload) override;
  void ShowBanner() override;
  void HideBanner() override;

 protected:
  // These go into the payload according to the method that was called, not according to the
  // element that shows the ad.
  static constexpr const char* AdPlacementTypeInter = "inter";
  static constexpr const char* AdPlacementTypeReward = "reward";

  BaseAdsService(const Services& services, Elements elements);

  // Starts the SDK. Once it has started, the subclass calls OnInitComplete.
  virtual void InternalInit(const AdsFloorLogicConfig& floors) = 0;
  void OnInitComplete();

  const Services _services;
  // The const fixes which elements are held; the elements themselves can still be changed through
  // the pointers.
  const Elements _elements;

 private:
  Engine::Task<bool> Show(BaseFullScreenElement& element, AdsShowPayload payload);

  AdsElementsComparer _comparer;
  IAdsInfoUpdateCallback* _callback;
  bool _bannerIsActive = false;  // as requested, whether or not it has loaded
  // Holds the session tracker's registration, which Init makes before the SDK is started.
  Engine::Connection _tracksSessions;
};

}  // namespace Velmora
