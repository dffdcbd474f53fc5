/*
 * Finds the levels of a date from its distance in days to the first daily date and keeps them as
 * the selection. The new element is filled completely before it replaces the old one, so an
 * exception midway leaves the earlier day selected.
 */
#include "Features/Modes/Daily/DailyChallengeLevelsContainer.h"

#include "Features/Common/Logging/Logger.h"
#include "Modules/Clock/DateTimeWrapper.h"

namespace Tilvane {

bool DailyChallengeLevelsContainer::TryLoadLevel(const Velmora::DateTime& date) {
  const auto day =
      std::chrono::floor<std::chrono::days>(date - Velmora::DateTimeWrapper::EarliestAvailableDailyDate())
          .count();
  try {
    if (date != date.Date() || day < 0 || day >= _levels.LevelsCount() / LevelsPerDay) return false;
    DailyLevelElement element{.date = date};
    // Level numbers start at 1, hence the increment before each read: with three levels a day, day
    // 2 gets 7, 8 and 9.
    int number = static_cast<int>(day) * LevelsPerDay;
    for (LevelInfo& level : element.levelInfo) level = _levels.GetLevelData(++number);
    _selected = std::move(element);
    return true;
  } catch (const std::exception& error) {
    Logger().Error("DailyChallengeLevelsContainer GetSortedLevels {0}", error.what());
    return false;
  }
}

}  // namespace Tilvane
