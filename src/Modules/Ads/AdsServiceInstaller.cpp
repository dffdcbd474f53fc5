/*
 * Wires the ad stack into the container: settings first, then the SDKs, the core services and the
 * partners. Most services are registered under their own type, while the ad service, the marketing
 * events and the partner adapters are reached through interfaces.
 */
#include "Modules/Ads/AdsServiceInstaller.h"

#include "Engine/Assets/Catalog.h"
#include "Engine/Scene/Scene.h"
#include "Modules/Ads/Core/AdsSessionTracker.h"
#include "Modules/Ads/Core/AnalyticsEventIdProvider.h"
#include "Modules/Ads/Core/NeftaUnitIdsProvider.h"
#include "Modules/Ads/Floors/ApplovinFloorService.h"
#include "Modules/Ads/Floors/DynamicFloorApiService.h"
#include "Modules/Ads/Mediation/NeftaAdsService.h"
#include "Modules/Ads/Partners/AmazonDependedNetwork.h"
#include "Modules/Ads/Partners/RevenueTrackers.h"
#include "Modules/Analytics/AnalyticsService.h"
#include "Modules/Backend/AuthorizedHttpRequestService.h"
#include "Modules/Backend/AuthorizedRequestBuilder.h"
#include "Modules/Consent/Consent.h"
#include "Modules/Login/AppsFlyerIdProvider.h"
#include "Modules/Sessions/SessionService.h"
#include "Platform/Ads/SimulatedMediation.h"
#include "Platform/Ads/SimulatedPartners.h"

namespace Velmora {

void NeftaAdsServiceInstaller::InternalInstall(ContainerBuilder& builder) {
  // Built by a function because the settings are parsed from a catalog text and depend on the
  // platform. A text that can't be read still gives an object, only without ad units.
  builder.Single<AdsSettings>([](Engine::Container& services) {
    return std::make_unique<AdsSettings>(ParseAdsSettings(
        services.Get<Engine::Catalog>().ReadText("AdsSettings"), services.Get<RuntimePlatform>()));
  });

  builder.Single<AdScript>();
  // Registered as fallbacks, which leaves room for a phone build to supply its own SDKs.
  builder.Fallback<IMediationSdk, SimulatedMediation>();
  builder.Fallback<IOptimizationLayer, SimulatedOptimizationLayer>();
  // One object answers for all three partner interfaces, so they share its state.
  builder.Single<SimulatedPartners>().As<IAmazonSdk, IMintegralSdk, IPangleSdk>();

  builder.Single<AdsStatesService>();
  builder.Single<AdUnitNameBuilder>();
  builder.Single<AnalyticsEventIdProvider>();
  builder.Single<AdsSessionTracker>();
  builder.Single<NeftaUnitIdsProvider>();
  builder.Single<ApplovinFloorService>();
  builder.Single<DynamicFloorApiService>();
  builder.Single<NeftaAdsService>().As<IAdsService>();
  builder.Single<NeftaMarketingEventsSystem>().As<BaseMarketingEventsSystem>();

  builder.Single<DependedNetworkProvider>();
  builder.Single<RevenueTrackerProvider>();
  builder.Single<AmazonDependedNetwork>().As<IDependedNetwork>();
  // Both trackers stand side by side under the same interface; a further one is added as another
  // line, not in place of these.
  builder.Single<MintegralTracker>().As<IRevenueTracker>();
  builder.Single<AndroidPangleTracker>().As<IRevenueTracker>();
}

}  // namespace Velmora
