/*
 * Builds the day cells of one month and keeps their looks in step with the month's choice. Update
 * adds cells a few at a time in the order of the days, while whatever needs a certain cell first
 * adds all that remain. A tap and the automatic choice both clear the old choice before making a
 * new one, but only the tap raises the signal.
 */
#include "Features/Modes/DailyScreens/CalendarCarouselPage.h"

#include "Engine/Widgets/Button.h"
#include "Engine/Widgets/Label.h"
#include "Features/Meta/Gallery/GalleryHelper.h"

namespace Tilvane {

using Engine::Task;

namespace {
constexpr std::size_t DaysPerFrame = 2;
constexpr float CellStep = 136;
}  // namespace

void CalendarCarouselPage::Awake() {
  int weekday = 0;
  for (const auto& header : _templates.Create("CalendarPage", Object()).Get("weekdays").Children()) {
    header->Find<Engine::Label>()->SetText(GalleryExtensions::GetDayName(++weekday));
  }
}

void CalendarCarouselPage::Update() { AddDays(DaysPerFrame); }

void CalendarCarouselPage::AddAllDays() { AddDays(_month.Days().size()); }

void CalendarCarouselPage::AddDays(std::size_t count) {
  // The number of presenters is also the index of the next day, so repeated calls never add a day
  // twice and do nothing once the month is full.
  for (; count > 0 && _dayPresenters.size() < _month.Days().size(); --count)
    AddDay(_month.Days()[_dayPresenters.size()]);
}

void CalendarCarouselPage::AddDay(const CalendarDay& day) {
  const int column = day.cell % CalendarMonth::DaysPerWeek, row = day.cell / CalendarMonth::DaysPerWeek;
  Engine::SceneObject& cell = _templates.Create("CalendarDay", Object().Get("days"));
  cell.Rename("day" + std::to_string(day.number));
  // With seven columns, cell 9 falls in column 2 of row 1 and is placed at (340, 204).
  cell.SetPosition(Engine::Vec2{static_cast<float>(column) + 0.5f, static_cast<float>(row) + 0.5f} *
                   CellStep);
  // A day's marks overlap its neighbours above and to the right, so it is drawn after them.
  cell.SetSiblingIndex(static_cast<std::size_t>(std::max(day.number - 1 - column, 0)));
  _dayPresenters.push_back(cell.Find<CalendarDayPresenter>());
  _dayPresenters.back()->Init(day, _colors);
  _clicks.push_back(
      cell.Find<Engine::Button>()->Clicked.Subscribe([this, number = day.number] { OnDayClick(number); }));
}

CalendarDayPresenter& CalendarCarouselPage::PresenterOf(const CalendarDay& day) {
  AddAllDays();
  // Cells are added from day 1 on without gaps, so day 1 is at index 0.
  return *_dayPresenters[static_cast<std::size_t>(day.number - 1)];
}

void CalendarCarouselPage::OnDayClick(int number) {
  // This must come before the new choice, because the old cell is found through the month's
  // current one.
  ClearSelectedDays();
  _month.Choose(number);
  if (const CalendarDay* chosen = _month.Chosen()) PresenterOf(*chosen).SetChosen(true);
  _selectedDayChanged();
}

void CalendarCarouselPage::ClearSelectedDays() {
  if (const CalendarDay* chosen = _month.Chosen()) PresenterOf(*chosen).SetChosen(false);
  _month.ClearChoice();
}

Task<> CalendarCarouselPage::SelectClosestDateAsync() {
  ClearSelectedDays();
  _month.ChooseClosest();
  if (const CalendarDay* chosen = _month.Chosen()) co_await PresenterOf(*chosen).AnimateSelectionAsync();
}

Task<> CalendarCarouselPage::MarkDateAsCompletedAsync(Velmora::DateTime date) {
  const auto day = std::ranges::find(_month.Days(), date, &CalendarDay::date);
  // A date that is not in this month is ignored.
  if (day != _month.Days().end()) co_await PresenterOf(*day).AnimateAsCompletedAsync();
}

}  // namespace Tilvane
