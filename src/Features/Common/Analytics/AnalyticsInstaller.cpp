#include "Features/Common/Analytics/AnalyticsInstaller.h"

#include "Features/Common/Analytics/AnalyticsConfigHashBridge.h"
#include "Features/Common/Analytics/AnalyticsEventFilterConfigBridge.h"
#include "Features/Common/Analytics/InLevelAnalyticsSender.h"
#include "Features/Common/Analytics/LevelAnalyticsSender.h"
#include "Features/Common/Analytics/UIAnalyticsSender.h"
#include "Features/Common/User/UserDataProvider.h"

namespace Tilvane {

void AnalyticsInstaller::InternalInstall(Velmora::ContainerBuilder& builder) {
  Velmora::AnalyticsCoreInstaller::Install(builder);
  builder.Single<AnalyticsWrapper>();
  builder.Single<InLevelAnalyticsSender>();
  builder.Single<LevelAnalyticsSender>();
  builder.Single<UIAnalyticsSender>().As<UIAnalyticsSender, IPopupAnalytics>();
  builder.Fallback<Velmora::IInHouseAnalyticsInitializer, Velmora::InHouseAnalyticsInitializerNull>();
  builder.Single<AnalyticsConfigHashBridge>().As<Engine::IInitializable>();
  builder.Single<AnalyticsEventFilterConfigBridge>().As<Engine::IInitializable>();
}

}  // namespace Tilvane
