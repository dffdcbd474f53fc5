/*
 * Registers the content services with the dependency container, one object of each. Remote access,
 * the cache and the asset host come first, then the syncers and level handlers, and last the
 * services for updates and for providing content.
 */
#include "Features/Common/Content/ContentInstaller.h"

#include "Features/Common/Content/ContentService.h"
#include "Features/Common/Content/DailyRangeInitializer.h"
#include "Features/Common/Content/FontsContentSyncer.h"
#include "Features/Common/Content/IconsContentSyncer.h"
#include "Platform/BuildInfo.h"

namespace Tilvane {

void ContentInstaller::InternalInstall(Velmora::ContainerBuilder& builder) {
  builder.Single<RemoteConnectionService>();
  builder.Single<ContentCache>();
  // Needs a factory because the host depends on the build: developers get devAssetHost, everyone
  // else assetHost.
  builder.Single<AssetHost>([](Engine::Container& services) {
    const Velmora::BuildServer server = Velmora::LoadBuildServer();
    const bool isDeveloper = services.Get<Velmora::BuildKind>().isDeveloper;
    return std::make_unique<AssetHost>(isDeveloper ? server.devAssetHost : server.assetHost);
  });
  builder.Single<IconsContentSyncer>();
  builder.Single<FontsContentSyncer>();
  builder.Single<LevelsBuiltinHandler>();
  builder.Single<LevelsRemoteHandler>();
  // All four level syncers are registered under LevelsContentSyncer besides their own types; this
  // one alone also serves as ILevelsConverterHandler.
  builder.Single<DefaultLevelsContentSyncer>()
      .As<DefaultLevelsContentSyncer, LevelsContentSyncer, ILevelsConverterHandler>();
  builder.Single<DailyLevelsContentSyncer>().As<DailyLevelsContentSyncer, LevelsContentSyncer>();
  builder.Single<EventsLevelsContentSyncer>().As<EventsLevelsContentSyncer, LevelsContentSyncer>();
  builder.Single<PictureLevelsContentSyncer>().As<PictureLevelsContentSyncer, LevelsContentSyncer>();

  builder.Single<DailyRangeInitializer>().As<Engine::IInitializable>();
  builder.Single<ContentUpdateAttemptArbiter>();
  builder.Single<ContentService>().As<IContentProvider>();
}

}  // namespace Tilvane
