/*
 * Shows the parts of an event as pages of a carousel and keeps one grid selected. Init stores the
 * data, builds the pages and selects the grid in progress; from then on a page change selects
 * another grid, and each cell selection updates the green button. That button either signals the
 * level to play or scrolls to the grid in progress. The screen starts nothing itself: its owner
 * listens to the signals.
 */
#include "Features/Modes/Events/EventScreen.h"

#include <algorithm>

#include "Features/Common/Localization/LocalizationExtensions.h"
#include "Features/Common/Widgets/CountdownTimerUI.h"
#include "Features/Common/Widgets/PagedScroll.h"
#include "Features/Modes/Events/EventSample.h"
#include "Modules/Clock/DateTimeWrapper.h"
#include "Modules/Di/Factory.h"

namespace Tilvane {

void EventScreen::PostAwake() {
  Object().SetAlpha(0);
  OnClick("back", [this] { BackClicked(); });
  OnClick("tutorial", [this] { TutorialClicked(); });
  OnClick("greenButton", [this] { OnGreenButtonClick(); });
}

PagedScroll& EventScreen::Carousel() const { return Object().Get<PagedScroll>("carousel"); }

void EventScreen::Init(EventScreenData data) {
  Object().Get<Engine::Label>("eventNameText").SetText(data.title);
  Object().Get<CountdownTimerUI>("countdownTimer").Init(data.end);
  // Stored before the carousel is set up, because filling a page and finding the starting page
  // both read the member.
  _grids = std::move(data.grids);
  const auto fill = [this](int index, Engine::SceneObject& page) {
    _templates.Create("EventScreenGrid", page).Find<EventScreenGrid>()->Init(_grids[index]);
  };
  Carousel().Init(static_cast<int>(_grids.size()), fill, ActualGridIndex());
  Object().Get("pageDots").SetActive(_grids.size() > 1);
  _pageChanged = Carousel().PageChanged.Subscribe([this](int index) { SelectGrid(index); });
  SelectGrid(ActualGridIndex());
}

// The first unfinished one, or else the last.
int EventScreen::ActualGridIndex() const {
  // The search leaves out the last grid, so finding nothing yields its index: with three complete
  // grids the result is 2, with only the first complete it is 1. There must be at least one grid.
  const auto grid = std::ranges::find(_grids.begin(), _grids.end() - 1, false, &EventGridData::isComplete);
  return static_cast<int>(grid - _grids.begin());
}

Engine::Task<> EventScreen::ScrollToActual() {
  if (Carousel().IsBusy()) co_return;
  co_await Carousel().ScrollToPage(ActualGridIndex(), PagedScroll::ScrollDuration, Engine::Eases::OutSine);
  SelectGrid(ActualGridIndex());
}

void EventScreen::SelectGrid(int index) {
  if (_currentGrid) _currentGrid->Deselect();
  _currentGrid = &Carousel().Page(index).Get<EventScreenGrid>("EventScreenGrid");
  // Subscribed before Select, whose signal brings the green button up to date for the new grid.
  _cellSelected = _currentGrid->CellSelected.Subscribe([this] { UpdateGreenButton(); });
  _currentGrid->Select();
}

void EventScreen::UpdateGreenButton() {
  const EventScreenGridCell* cell = _currentGrid->SelectedCell();
  // A locked grid has no selected cell, and once the last grid is complete there is nothing left
  // to play; both hide the button.
  const bool isShown = cell && !_grids.back().isComplete;
  Object().Get("greenButton").SetActive(isShown);
  if (!isShown) return;
  const char* playKey = cell->IsBegun() ? "Event_Button_Continue" : "DC_Play";
  LocalizeText(Object().Get<Engine::Label>("greenButtonLabel"),
               cell->IsCompleted() ? "Event_Button_ToActual" : playKey);
}

void EventScreen::OnGreenButtonClick() {
  const EventScreenGridCell* cell = _currentGrid ? _currentGrid->SelectedCell() : nullptr;
  // A completed cell is selected when its whole grid is complete. The button then leads to the
  // grid in progress instead of playing.
  if (cell && !cell->IsCompleted()) {
    PlayButtonClicked(cell->EventLevelIndex());
  } else if (cell) {
    Object().Work().Start(ScrollToActual());
  }
}

void EventScreen::ShowSample(Velmora::IFactory& factory) {
  const auto sample = factory.Create<EventSample>();
  EventScreenData data{.title = sample->Title(),
                       .end = Velmora::DateTimeWrapper::Now() + std::chrono::hours(303)};
  for (int index = 0; const EventPart& part : sample->settings.GetParts(sample->Id())) {
    data.grids.push_back({.part = part,
                          .picture = sample->Picture(index),
                          .isUnlocked = index < 2,
                          .isComplete = index == 0,
                          .progress = std::vector<float>(part.LevelCount(), index == 0 ? 1 : 0)});
    ++index;
  }
  // Sixteen values, for a grid of four by four cells. The first unfinished one is 0.67, so the
  // sample opens on a level already begun. The event needs at least two parts, or at() throws.
  data.grids.at(1).progress = {1, 1, 1, 1, 1, 1, 1, 1, 1, 1, 0.67f, 0, 1, 0, 0, 0};
  Init(std::move(data));
  Object().SetAlpha(1);
}

}  // namespace Tilvane
