/*
 * Binds LevelAnalyticsTracker as a single instance. Its constructor takes references, so the
 * services behind them must be bound elsewhere and outlive it.
 */
#include "Features/Modes/LevelAnalytics/AnalyticsTrackersInstaller.h"

#include "Features/Meta/Streak/StreakAnalyticsTracker.h"
#include "Features/Modes/LevelAnalytics/LevelAnalyticsTracker.h"
#include "Features/Puzzle/DoubleSidedTiles/DoubleSidedTileService.h"
#include "Features/Puzzle/Keys/ChestQuestService.h"

namespace Tilvane {

void AnalyticsTrackersInstaller::InternalInstall(Velmora::ContainerBuilder& builder) {
  builder.Single<LevelAnalyticsTracker>();
}

}  // namespace Tilvane
