#pragma once

#include <array>
#include <optional>

#include "Features/Common/Content/LevelsContentSyncer.h"
#include "Features/Common/User/DailyChallengeData.h"
#include "Modules/Clock/DateTime.h"

namespace Tilvane {

struct DailyLevelElement {
  Velmora::DateTime date;
  std::array<LevelInfo, Record::DailyDayData::TotalStagesNum> levelInfo;
};

// The levels of a date: the daily content holds three for each day, from the first daily date on.
class DailyChallengeLevelsContainer {
 public:
  static constexpr int LevelsPerDay = Record::DailyDayData::TotalStagesNum;

  explicit DailyChallengeLevelsContainer(DailyLevelsContentSyncer& levels) : _levels(levels) {}

  // False for a date without levels or with a time of day; the selection then stays.
  bool TryLoadLevel(const Velmora::DateTime& date);

  // The day being played. Throws when none has been loaded.
  const DailyLevelElement& SelectedLevel() const { return _selected.value(); }
  const LevelInfo& SelectedStage(int stage) const {
    return SelectedLevel().levelInfo.at(static_cast<std::size_t>(stage));
  }

 private:
  DailyLevelsContentSyncer& _levels;
  std::optional<DailyLevelElement> _selected;
};

}  // namespace Tilvane
