#pragma once

#include "Features/Common/Config/Sections/Events.h"

// Keys lie on the tiles of some levels, and open a chest.
namespace Tilvane::Config {

struct ChestQuestData {
  bool enabled = false;
  int activateAfterLevel = 0;
  std::vector<std::string> locale;
  int hints = 0;         // colour hints in the chest
  int keys = 0;          // needed to open it
  int levelCounter = 0;  // levels over which the keys are spread
  std::vector<ScheduleItem> chestQuestSchedule;
  RECORD_FIELDS(enabled, activateAfterLevel, locale, hints, keys, levelCounter, chestQuestSchedule)
};

struct ChestQuestSegmentedInfo {
  std::string segmentationId;
  int hints = 0;
  int keys = 0;
  int levelCounter = 0;
  RECORD_FIELDS(segmentationId, hints, keys, levelCounter)
};

struct ChestQuestSegmentedData {
  std::vector<ChestQuestSegmentedInfo> chestQuestSegmentedInfoList;
  RECORD_FIELDS(chestQuestSegmentedInfoList)
};

}  // namespace Tilvane::Config
