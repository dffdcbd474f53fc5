#pragma once

#include "Modules/Ads/Core/BaseAdsService.h"
#include "Modules/Ads/Core/BaseMarketingEventsSystem.h"
#include "Modules/Ads/Mediation/MediationElements.h"

namespace Velmora {

class IAppsFlyerIdProvider;
class IConsentService;

// The ad service over the mediation SDK, on either route. It starts the SDKs with the player's consent and
// identity, and fixes the run's floor strategies.
class NeftaAdsService : public BaseAdsService {
 public:
  struct StartServices {
    const AdRoute& route;
    IConsentService& consent;
    const IAppsFlyerIdProvider& appsFlyer;
    DependedNetworkProvider& dependedNetworks;
    RevenueTrackerProvider& revenueTrackers;
    ApplovinFloorService& floors;
  };

  NeftaAdsService(const Services& services, const MediationElementServices& elements,
                  const StartServices& start);

 private:
  void InternalInit(const AdsFloorLogicConfig& floors) override;
  void UpdateConsentStatus();
  void InitializeAppLovinMax(const AdsFloorLogicConfig& floors);
  void OnSdkInitialized();

  const StartServices _start;
  Engine::Connection _sdkInitialized;
};

// Turns the SDK's revenue events into revenue reports.
class NeftaMarketingEventsSystem : public BaseMarketingEventsSystem {
 public:
  NeftaMarketingEventsSystem(const Services& services, const AdRoute& route)
      : BaseMarketingEventsSystem(services), _route(route) {}

  void Init() override;

 private:
  void OnAdRevenuePaid(const std::string& unitId, const AdInfo& ad);

  const AdRoute& _route;
  std::vector<Engine::Connection> _subscriptions;
};

}  // namespace Velmora
