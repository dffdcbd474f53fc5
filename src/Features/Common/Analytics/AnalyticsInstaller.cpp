#include "Features/Common/Analytics/AnalyticsInstaller.h"

#include "Engine/Assets/Preferences.h"
#include "Features/Common/Analytics/AnalyticsConfigHashBridge.h"
#include "Features/Common/Analytics/AnalyticsEventFilterConfigBridge.h"
#include "Features/Common/Analytics/InLevelAnalyticsSender.h"
#include "Features/Common/Analytics/LevelAnalyticsSender.h"
#include "Features/Common/Analytics/UIAnalyticsSender.h"
#include "Features/Common/User/UserDataProvider.h"
#include "Modules/Analytics/SdkAnalyticsElements.h"
#include "Modules/Attribution/AppsflyerServiceInstaller.h"
#include "Modules/InHouseAnalytics/InHouseAnalyticsInstaller.h"
#include "Platform/AnalyticsStandIns.h"

namespace Tilvane {

void AnalyticsInstaller::InternalInstall(Velmora::ContainerBuilder& builder) {
  builder.Single<Velmora::FirebaseStandIn>().As<Velmora::FirebaseSdk>();
  builder.Single<Velmora::FacebookStandIn>().As<Velmora::FacebookSdk>();
  builder.Single<Velmora::AppsFlyerStandIn>().As<Velmora::AppsFlyerSdk>();
  Velmora::AppsflyerServiceInstaller().Install(builder);

  Velmora::AnalyticsCoreInstaller::Install(builder);
  Velmora::FirebaseAnalyticsInstaller::Install(builder);
  Velmora::AppsflyerAnalyticsInstaller::Install(builder);
  // A named object, unlike the installers above, because its settings have to be changed before
  // Install is called on it.
  Velmora::InHouseAnalyticsInstaller inHouse;
  // Or else nearly every event is an upload of its own.
  inHouse.fileSettings.eventSystemUpdatePeriod = 10'000;
  inHouse.Install(builder);

  builder.Single<AnalyticsWrapper>();
  builder.Single<InLevelAnalyticsSender>();
  builder.Single<LevelAnalyticsSender>();
  // Bound under its own type as well as the popup interface, so both lead to the same single
  // object.
  builder.Single<UIAnalyticsSender>().As<UIAnalyticsSender, IPopupAnalytics>();
  // The bridges are bound as IInitializable only: their work starts with the subscriptions made in
  // Initialize, and they have no other public call to ask them for.
  builder.Single<AnalyticsConfigHashBridge>().As<Engine::IInitializable>();
  builder.Single<AnalyticsEventFilterConfigBridge>().As<Engine::IInitializable>();
}

}  // namespace Tilvane
