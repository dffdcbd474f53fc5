/*
 * Runs a carousel of month pages, one of which is active. Init works out the range of pages from
 * today's date and activates the first one shown; later page changes go through the same Activate,
 * which moves the choice to the new page, completes its days and sets the title. Animations
 * started here block input while they run.
 */
#include "Features/Modes/DailyScreens/DailyChallengeCalendar.h"

#include "Engine/Scene/Scene.h"
#include "Features/Common/Localization/LocalizationExtensions.h"
#include "Features/Common/Widgets/PagedScroll.h"
#include "Features/Meta/Gallery/GalleryHelper.h"
#include "Features/Modes/Daily/DailyDates.h"
#include "Modules/Clock/DateTimeExtensions.h"
#include "Modules/Clock/DateTimeWrapper.h"

namespace Tilvane {

namespace {

Engine::Task<> WithInputBlocked(Engine::Scene& scene, Engine::Task<> animation) {
  // The block is a local of the coroutine, so it lasts until the animation ends, even if that
  // throws.
  const auto block = scene.Pointer().BlockInput();
  co_await std::move(animation);
}

}  // namespace

bool DailyChallengeCalendar::Init(const DailyRules& rules,
                                  const std::optional<Velmora::DateTime>& justCompleted) {
  const Velmora::DateTime firstDay = Velmora::DateTimeWrapper::EarliestAvailableDailyDate();
  // Page 0 is the month of the first daily date. From November 2024 to January 2025 the last page
  // is 2, which makes three pages.
  const int lastPage = MonthDifference(firstDay, rules.today);
  const int pageOfTick = justCompleted ? MonthDifference(firstDay, *justCompleted) : lastPage;
  const bool hasTick = justCompleted && rules.IsDateCompleted(*justCompleted) && *justCompleted >= firstDay &&
                       pageOfTick <= lastPage;

  _carousel = &Object().Get<PagedScroll>("carousel");
  // The rules are copied into the callback, since a page may be made long after this call. The
  // copy still refers to the same record.
  _carousel->Init(lastPage + 1, std::bind_front(&DailyChallengeCalendar::CreatePage, this, rules),
                  hasTick ? pageOfTick : lastPage);
  _pageChanged = _carousel->PageChanged.Subscribe([this](int index) {
    Activate(index);
    CalendarPageChanged();
  });
  // The carousel was set up before the subscription, so its first page is activated by hand.
  // CalendarPageChanged is not raised for it, and the caller has to refresh itself.
  Activate(_carousel->CurrentPage());
  if (hasTick) Animate(_activePage->MarkDateAsCompletedAsync(*justCompleted));
  return hasTick;
}

void DailyChallengeCalendar::CreatePage(const DailyRules& rules, int index, Engine::SceneObject& page) {
  page.Add<CalendarCarouselPage>(CalendarMonth(rules, FirstDayOfDailyMonth(index)), _templates, _colors,
                                 SelectedDayChanged);
}

void DailyChallengeCalendar::Activate(int index) {
  if (_activePage) _activePage->ClearSelectedDays();
  _activePage = _carousel->Page(index).Find<CalendarCarouselPage>();
  // The page may have only some of its days so far, as it adds them frame by frame.
  _activePage->AddAllDays();
  const auto month = FirstDayOfDailyMonth(index).YearMonthDay();
  LocalizeText(Object().Get<Engine::Label>("monthTitle"), "DC_MonthTitle",
               GalleryExtensions::GetMonthFullName(static_cast<int>(static_cast<unsigned>(month.month()))),
               static_cast<int>(month.year()));
  Animate(_activePage->SelectClosestDateAsync());
}

void DailyChallengeCalendar::Animate(Engine::Task<> animation) {
  Object().Work().Start(WithInputBlocked(GetScene(), std::move(animation)));
}

}  // namespace Tilvane
