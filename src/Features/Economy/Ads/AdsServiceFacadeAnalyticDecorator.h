#pragma once

#include "Engine/Async/Completion.h"
#include "Engine/Async/TaskScope.h"
#include "Features/Economy/Ads/AdsServiceFacade.h"

namespace Velmora {
class IInternetReachabilityProvider;
}

namespace Tilvane {

struct AdsAnalyticsSender;

// The facade that the game gets. It reports every refused or failed show, and it owns the shows: one whose
// caller has left still runs to its end and restarts the cool-down.
class AdsServiceFacadeAnalyticDecorator : public AdsServiceFacade {
 public:
  AdsServiceFacadeAnalyticDecorator(Velmora::IAdsService& adsService, const Services& services,
                                    const AdsAnalyticsSender& analytics,
                                    const Velmora::IInternetReachabilityProvider& network)
      : AdsServiceFacade(adsService, services), _analytics(analytics), _network(network) {}

  Engine::Task<bool> ShowRewardedVideoAsync(AdsShowPayload payload) override {
    return Show(AdType::Rewarded, std::move(payload));
  }
  Engine::Task<bool> ShowInterstitialAsync(AdsShowPayload payload) override {
    return Show(AdType::Interstitial, std::move(payload));
  }

 private:
  using AdType = Velmora::AdElementType;

  Engine::Task<bool> Show(AdType type, AdsShowPayload payload);
  Engine::Task<> RunShow(AdType type, AdsShowPayload payload, Engine::Completion<bool> result);
  void ReportFailure(AdType type, const AdsShowPayload& payload) const;
  const char* GetFailReason(AdType type, const AdsShowPayload& payload) const;

  const AdsAnalyticsSender& _analytics;
  const Velmora::IInternetReachabilityProvider& _network;
  Engine::TaskScope _shows;
};

}  // namespace Tilvane
