#include "Features/Common/Segmentation/SegmentationSetup.h"

#include <ranges>

#include "Features/Common/Localization/LocalizationGlobal.h"
#include "Modules/Clock/DateTimeWrapper.h"

namespace Tilvane {

void SegmentationSetup::SetupSegmentation() {
  const auto& config = _config.Config();
  if (!config.IsEnabledFor(LocalizationGlobal::CurrentLocaleUpper())) return;
  const Record::UserData& user = _user.UserData();
  const Velmora::DateTime now = Velmora::DateTimeWrapper::Now();
  const std::int64_t hours =
      std::chrono::floor<std::chrono::hours>(now - user.lastSegmentUpdateStartTime).count();
  if (user.isSegmentUpdated) {
    const std::int64_t cycle =
        std::int64_t{config.timeTillSegmentLockInHours} + config.timeTillSegmentUpdateInHours;
    if (hours >= cycle) _user.StartNextSegmentUpdateAndSave(now);
    return;
  }
  if (hours < config.timeTillSegmentLockInHours) return;
  const int completed = user.levelsCompletedTillSegmentUpdate;
  int levelRangeMax = -1;
  for (const Config::SegmentationInfo& segment : config.segmentationInfoList | std::views::reverse) {
    if (segment.minSegmentationLevel < completed) {
      _user.SetPlayerSegmentedID(segment.segmentationId);
      return Assigned({.segmentId = segment.segmentationId,
                       .windowHours = config.timeTillSegmentLockInHours,
                       .levelRangeMin = segment.minSegmentationLevel,
                       .levelRangeMax = levelRangeMax,
                       .levelNum = _user.LevelNum(),
                       .completedLevels = completed});
    }
    levelRangeMax = segment.minSegmentationLevel;
  }
}

}  // namespace Tilvane
