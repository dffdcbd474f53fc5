/*
 * Registers the advertising objects with the container: the ad service's own installer first, then
 * the simulated ads host with its video screen, and last the game's facade and the objects around
 * it. Consumers ask for interfaces, so the choice of implementation is made here.
 */
#include "Features/Economy/Ads/AdsServiceFacadeInstaller.h"

#include "Features/Common/Analytics/AnalyticsSenders.h"
#include "Features/Common/Config/ConfigsProvider.h"
#include "Features/Common/Screens/View.h"
#include "Features/Common/User/TriviaLevelProgress.h"
#include "Features/Common/User/UserDataProvider.h"
#include "Features/Economy/Ads/AdsDataRepository.h"
#include "Features/Economy/Ads/AdsEventProviderBootstrap.h"
#include "Features/Economy/Ads/AdsServiceFacadeAnalyticDecorator.h"
#include "Features/Economy/Ads/Interstitials.h"
#include "Features/Economy/Ads/TestAdsHost.h"
#include "Features/Economy/Ads/TestVideoScreen.h"
#include "Features/Economy/NoAds/NoAdsPersistent.h"
#include "Modules/Ads/AdsServiceInstaller.h"
#include "Modules/AppEvents/ApplicationPause.h"
#include "Modules/InternetReachability/InternetReachability.h"

namespace Tilvane {

void AdsServiceFacadeInstaller::InternalInstall(Velmora::ContainerBuilder& builder) {
  Velmora::NeftaAdsServiceInstaller::Install(builder);
  builder.Single<TestAdsHost>().As<Velmora::ISimulatedAdsHost>();
  BindView<TestVideoScreen>(builder);

  builder.Single<AdsDataRepository>().As<AdsDataRepository, Velmora::IAdsEcpmProvider>();
  // The decorator is what IAdsServiceFacade resolves to, so game code gets shows with failure
  // reports. The plain facade is not registered by itself.
  builder.Single<AdsServiceFacadeAnalyticDecorator>()
      .As<IAdsServiceFacade, Velmora::IAdsInfoUpdateCallback>();
  builder.Single<Interstitials>();
  builder.Single<AdsEventProviderBootstrap>().As<AdsEventProviderBootstrap, Velmora::IBootstrapInitialize>();
}

}  // namespace Tilvane
