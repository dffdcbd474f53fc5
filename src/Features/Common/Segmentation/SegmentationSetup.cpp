/*
 * Decides whether a player's window restarts, stays as it is or ends in a segment. A finished
 * window restarts once the lock and update hours have both passed, and an unfinished one gets its
 * segment after the lock hours.
 */
#include "Features/Common/Segmentation/SegmentationSetup.h"

#include <ranges>

#include "Features/Common/Logging/Logger.h"
#include "Features/Common/Segmentation/SegmentationConfigExtentions.h"
#include "Modules/Clock/DateTimeWrapper.h"

namespace Tilvane {

void SegmentationSetup::SetupSegmentation() {
  const auto& config = _config.Config();
  Velmora::ILogger& logger = Logger();
  if (!IsSegmentationEnabled(_config)) {
    return logger.Debug("Segmentation is not enabled or localization is not supported.");
  }
  const Record::UserData& user = _user.UserData();
  const Velmora::DateTime now = Velmora::DateTimeWrapper::Now();
  // Not in ticks, which a configured number of hours could overflow.
  using Hours = std::chrono::duration<double, std::chrono::hours::period>;
  const Hours lock(config.timeTillSegmentLockInHours), update(config.timeTillSegmentUpdateInHours);
  // With a lock of 24 and an update of 48 hours, an assigned player starts anew after more than
  // 72.
  if (user.isSegmentUpdated && Hours(now - user.lastSegmentUpdateStartTime) > lock + update) {
    _user.StartNextSegmentUpdateAndSave(now);
  }
  if (user.isSegmentUpdated || Hours(now - user.lastSegmentUpdateStartTime) < lock) return;

  const int completed = user.levelsCompletedTillSegmentUpdate;
  int levelRangeMax = -1;
  // Goes from the last entry down, so the list must be in ascending order. With minimums 0, 10 and
  // 30 and 12 levels won, 30 is passed over and becomes the upper bound, and 10 matches.
  for (const Config::SegmentationInfo& segment : config.segmentationInfoList | std::views::reverse) {
    if (segment.minSegmentationLevel < completed) {
      _user.SetPlayerSegmentedID(segment.segmentationId);
      logger.Debug("Added Segmentation ID - {0}", segment.segmentationId);
      return Assigned({.segmentId = segment.segmentationId,
                       .windowHours = config.timeTillSegmentLockInHours,
                       .levelRangeMin = segment.minSegmentationLevel,
                       .levelRangeMax = levelRangeMax,
                       .levelNum = _user.LevelNum(),
                       .completedLevels = completed});
    }
    levelRangeMax = segment.minSegmentationLevel;
  }
  logger.Warning("Segmentation Controller error! Segmented ID not found!");
}

}  // namespace Tilvane
