#pragma once

#include <optional>

#include "Features/Modes/DailyScreens/CalendarCarouselPage.h"

namespace Tilvane {

class PagedScroll;

// A page for each month from the first daily date to today, below the month's title. Input is blocked while
// it chooses a day or ticks one by itself.
class DailyChallengeCalendar : public Engine::Component {
 public:
  explicit DailyChallengeCalendar(Engine::Templates& templates) : _templates(templates), _colors(templates) {}

  // Call it once. Opens today's month, or that of a day just completed, which gets its tick. Returns whether
  // it does: a day that is not done or has no page is ignored.
  bool Init(const DailyRules& rules, const std::optional<Velmora::DateTime>& justCompleted);

  const CalendarMonth& ShownMonth() const { return _activePage->Month(); }

  Engine::Signal<> CalendarPageChanged, SelectedDayChanged;

 private:
  void CreatePage(const DailyRules& rules, int index, Engine::SceneObject& page);
  void Activate(int index);
  void Animate(Engine::Task<> animation);

  Engine::Templates& _templates;
  const CalendarDayPresenter::ColorsPack _colors;
  PagedScroll* _carousel = nullptr;
  CalendarCarouselPage* _activePage = nullptr;
  Engine::Connection _pageChanged;
};

}  // namespace Tilvane
