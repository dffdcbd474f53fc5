#pragma once

#include <string>
#include <vector>

#include "Modules/Records/Codec.h"

// Players in groups, by how many levels they win within some days. Chest quest, league and race have settings
// for each.
namespace Tilvane::Config {

struct SegmentationInfo {
  std::string segmentationId;
  int minSegmentationLevel = 0;  // for players who win more levels than this
  RECORD_FIELDS(segmentationId, minSegmentationLevel)
};

struct SegmentationData {
  bool enabled = false;
  std::vector<std::string> locale;
  int timeTillSegmentLockInHours = 0;                  // length of the window in which won levels are counted
  int timeTillSegmentUpdateInHours = 0;                // further hours until the next window starts
  std::vector<SegmentationInfo> segmentationInfoList;  // the lowest first
  RECORD_FIELDS(enabled, locale, timeTillSegmentLockInHours, timeTillSegmentUpdateInHours,
                segmentationInfoList)
};

}  // namespace Tilvane::Config
