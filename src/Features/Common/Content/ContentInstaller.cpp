#include "Features/Common/Content/ContentInstaller.h"

#include "Features/Common/Content/ContentService.h"

namespace Tilvane {

void ContentInstaller::InternalInstall(Velmora::ContainerBuilder& builder) {
  builder.Single<Velmora::NoInternet>().As<Velmora::IInternetReachabilityProvider>();
  builder.Single<Velmora::NoBackendLogin>().As<Velmora::IBackendLogin>();
  builder.Single<Velmora::NoAuthorizedHttpRequestService>().As<Velmora::IAuthorizedHttpRequestService>();
  builder.Single<LevelsChangeServiceNull>().As<ILevelsChangeService>();

  builder.Single<RemoteConnectionService>();
  builder.Single<ContentCache>();
  builder.Single<LevelsRemoteHandler>();
  builder.Single<DefaultLevelsContentSyncer>()
      .As<DefaultLevelsContentSyncer, LevelsContentSyncer, ILevelsConverterHandler>();
  builder.Single<DailyLevelsContentSyncer>().As<DailyLevelsContentSyncer, LevelsContentSyncer>();
  builder.Single<EventsLevelsContentSyncer>().As<EventsLevelsContentSyncer, LevelsContentSyncer>();
  builder.Single<PictureLevelsContentSyncer>().As<PictureLevelsContentSyncer, LevelsContentSyncer>();

  builder.Single<ContentUpdateAttemptArbiter>();
  builder.Single<ContentService>().As<IContentProvider>();
}

}  // namespace Tilvane
