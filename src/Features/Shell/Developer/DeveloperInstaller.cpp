/*
 * Fills the container for a developer build: it replaces the build kind and the uptime provider,
 * adds logs and tools that start as initializables, and lets the cheats register last.
 */
#include "Features/Shell/Developer/DeveloperInstaller.h"

#include "Features/Shell/Developer/AdsLog.h"
#include "Features/Shell/Developer/AnalyticsLog.h"
#include "Features/Shell/Developer/Cheats/CheatsInstaller.h"
#include "Features/Shell/Developer/HandForCreative.h"
#include "Features/Shell/Developer/SkippedTime.h"
#include "Platform/BuildInfo.h"

namespace Tilvane {

void DeveloperInstaller::InternalInstall(Velmora::ContainerBuilder& builder) {
  // Static, so that the object outlives this call even if the container keeps no copy.
  static Velmora::BuildKind forDevelopers{.isDeveloper = true};
  builder.Replace<Velmora::BuildKind>(forDevelopers);
  builder.Single<AnalyticsLog>().As<Engine::IInitializable>();
  builder.Single<AdsLog>().As<Engine::IInitializable>();
  builder.Single<HandForCreativeKey>().As<Engine::IInitializable>();
  builder.Single<SkippedTime>();
  builder.Replace<Velmora::IUptimeProvider, SkippingUptime>();
  CheatsInstaller::Install(builder);
}

}  // namespace Tilvane
