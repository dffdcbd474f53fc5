#include "Features/Modes/LevelAnalytics/AnalyticsTrackersInstaller.h"

#include "Features/Modes/LevelAnalytics/LevelAnalyticsTracker.h"

namespace Tilvane {

void AnalyticsTrackersInstaller::InternalInstall(Velmora::ContainerBuilder& builder) {
  builder.Single<LevelAnalyticsTracker>();
}

}  // namespace Tilvane
