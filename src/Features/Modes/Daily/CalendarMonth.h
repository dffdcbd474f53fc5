#pragma once

#include <optional>
#include <vector>

#include "Features/Modes/Daily/DailyRules.h"

namespace Tilvane {

enum class DayState { Future, Open, Begun, Missed, Done };

struct CalendarDay {
  Velmora::DateTime date;
  int number = 0;  // from 1
  int cell = 0;    // in reading order, in weeks that begin on Sunday; the other cells are not days
  DayState state = DayState::Open;
  float progress = 0;        // of a day that is begun, from 0 to 1
  bool isSuggested = false;  // today, until it is done

  bool CanBeChosen() const { return state != DayState::Future && state != DayState::Done; }
};

// What a page of the calendar shows, and which of its days is chosen.
class CalendarMonth {
 public:
  static constexpr int DaysPerWeek = 7;

  CalendarMonth(const DailyRules& rules, const Velmora::DateTime& dateInMonth);

  const std::vector<CalendarDay>& Days() const { return _days; }
  int CompletedCount() const;

  const CalendarDay* Chosen() const { return _chosen ? &_days[*_chosen] : nullptr; }
  void Choose(int number);  // ignores a day that can't be chosen
  // The latest day that can be played, which is the closest to today. None when all are done.
  void ChooseClosest();
  void ClearChoice() { _chosen.reset(); }

 private:
  std::vector<CalendarDay> _days;
  std::optional<std::size_t> _chosen;
};

}  // namespace Tilvane
