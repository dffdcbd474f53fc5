#pragma once

#include <vector>

#include "Features/Modes/DailyScreens/CalendarDayPresenter.h"

namespace Tilvane {

// One month of the calendar. A page is made out of sight during a swipe, so it adds a few days in each frame
// until it has all, or until it is needed.
class CalendarCarouselPage : public Engine::Component {
 public:
  // Raises `selectedDayChanged` after a tap on a day.
  CalendarCarouselPage(CalendarMonth month, Engine::Templates& templates,
                       const CalendarDayPresenter::ColorsPack& colors, Engine::Signal<>& selectedDayChanged)
      : _month(std::move(month)),
        _templates(templates),
        _colors(colors),
        _selectedDayChanged(selectedDayChanged) {}

  const CalendarMonth& Month() const { return _month; }

  // The choice holds at once; the task ends with its animation.
  Engine::Task<> SelectClosestDateAsync();
  void ClearSelectedDays();
  Engine::Task<> MarkDateAsCompletedAsync(Velmora::DateTime date);

  void AddAllDays();

 private:
  void Awake() override;
  void Update() override;
  void AddDay(const CalendarDay& day);
  void AddDays(std::size_t count);
  CalendarDayPresenter& PresenterOf(const CalendarDay& day);
  void OnDayClick(int number);

  CalendarMonth _month;
  Engine::Templates& _templates;
  const CalendarDayPresenter::ColorsPack& _colors;
  Engine::Signal<>& _selectedDayChanged;
  std::vector<CalendarDayPresenter*> _dayPresenters;  // from the month's first day
  std::vector<Engine::Connection> _clicks;
};

}  // namespace Tilvane
