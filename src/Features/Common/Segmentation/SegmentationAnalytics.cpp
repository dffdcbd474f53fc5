/*
 * Sends one analytics event for each assignment that SegmentationSetup raises. Initialize has to
 * run before the first SetupSegmentation call, or that assignment goes unreported. The handler
 * captures this, so the connection is kept in a member and ends with the object.
 */
#include "Features/Common/Segmentation/SegmentationAnalytics.h"

#include "Features/Common/Analytics/AnalyticsWrapper.h"
#include "Features/Common/Segmentation/SegmentationSetup.h"

namespace Tilvane {

void SegmentationAnalytics::Initialize() {
  _assigned = _segmentation.Assigned.Subscribe([this](const SegmentAssignment& assignment) {
    _analytics.SendEvent("g_activity_seg_assign",
                         {{"segment_id", assignment.segmentId},
                          {"segment_window_hours", assignment.windowHours},
                          {"level_range_min", assignment.levelRangeMin},
                          {"level_range_max", assignment.levelRangeMax},
                          {"level_num", assignment.levelNum},
                          {"completed_level_since_segment_update", assignment.completedLevels}});
  });
}

}  // namespace Tilvane
