/*
 * Runs the event screen from entry to exit. OnEnter loads the screen, fills it from the saved
 * record and the settings, and starts two things: an action, which is a greeting, a popup or a
 * level launch, and a routine that checks each second whether the event has ended. Taps and checks
 * both go through StartAction, so at most one action runs at a time. OnExit cancels both.
 */
#include "Features/Modes/Events/EventState.h"

#include "Features/Common/Logging/Logger.h"

namespace Tilvane {

using Engine::Task;

namespace {

constexpr const char* EventScreenAssetKey = "EventScreen";
constexpr double UpdateInterval = 1;  // seconds

}  // namespace

Task<> EventState::OnEnter(EventStatePayload) {
  // Fixed for the whole stay, so that later checks notice when another event has taken over.
  _eventId = _events.Persistent.CurrentEventId();
  _screen = co_await _screenService->LoadScreenAssetAsync<EventScreen>(EventScreenAssetKey,
                                                                       ScreenLocation::MainContainer);
  if (!_screen) throw std::runtime_error("The event's screen can't be loaded.");
  _screen->Init(GatherScreenData());
  _connections.push_back(
      _screen->PlayButtonClicked.Subscribe([this](int level) { StartAction(Play(level)); }));
  _connections.push_back(_screen->TutorialClicked.Subscribe([this] { StartAction(ShowTutorial()); }));
  _connections.push_back(_screen->BackClicked.Subscribe([this] { _notifier.RequestMainMenu(); }));
  // Started directly and not through StartAction, which would drop the greeting if a state change
  // were still under way.
  _action.Start(Greet());
  _routine.Start(UpdateRoutine());
}

Task<> EventState::OnExit() {
  _connections.clear();
  _routine.Cancel();
  _action.Cancel();
  co_return;
}

EventScreenData EventState::GatherScreenData() const {
  EventScreenData data{.title = EventsSettings::GetEventNameLocalized(_eventId),
                       .end = _events.Settings.GetDatesForEvent(_eventId).value_or(EventDates()).end};
  for (int index = 0; const EventPart& part : _events.Settings.GetParts(_eventId)) {
    data.grids.push_back(GatherGridData(index++, part));
  }
  return data;
}

EventGridData EventState::GatherGridData(int partIndex, const EventPart& part) const {
  const EventsPersistent& record = _events.Persistent;
  EventGridData grid{.part = part,
                     .picture = _events.Settings.GetEventStagePicture(_eventId, partIndex),
                     .isUnlocked = partIndex == 0 || record.IsPartComplete(partIndex - 1),
                     .isComplete = record.IsPartComplete(partIndex)};
  for (int level = part.firstLevelIndex; level < part.LevelsToComplete(); ++level) {
    if (grid.isComplete && !record.IsLevelComplete(level)) {
      Logger().Error("EventScreenGrid progress for cell is not full, but grid is complete {0}", level);
    }
    // Only logged, because leaving the cell out would give each later cell the wrong level: the
    // grid numbers cells by their position.
    if (!_events.LevelContainer.LevelsData().contains(level)) {
      Logger().Error("EventScreenGrid can't find level data for {0}", level);
    }
    // A complete part shows full cells even where the record of a level disagrees.
    grid.progress.push_back(grid.isComplete ? 1 : record.LevelsStatuses()[level]);
  }
  return grid;
}

// Dropped while a popup is open or a level is starting.
void EventState::StartAction(Task<> action) {
  if (_action.IsIdle() && !_notifier.IsChangingState()) _action.Start(std::move(action));
}

Task<> EventState::Greet() {
  // The tutorial closes before the reward popup opens, so the two never overlap.
  if (!_events.Persistent.HasShownTutorial()) co_await ShowTutorial();
  co_await _events.EventRewardProcessor.TryProcessReward();
}

Task<> EventState::ShowTutorial() { co_await _events.EventsPopups.OpenEventTutorialPopup(); }

Task<> EventState::Play(int level) {
  if (_events.Activator.IsEventActiveAndTimeValid(_eventId)) {
    co_await _events.Launcher.TryPlayEvent("events", level);
  } else {  // it has ended since the last update
    // Awaited here, since StartAction would drop it while this action is still running.
    co_await LeaveIfEnded();
  }
}

Task<> EventState::UpdateRoutine() {
  while (true) {
    co_await _loop.RealTime().Delay(UpdateInterval);
    // A check dropped during another action is simply made again a second later.
    StartAction(LeaveIfEnded());
  }
}

Task<> EventState::LeaveIfEnded() {
  // Brings the events up to date first, as the questions below depend on it.
  _events.Activator.UpdateEvents();
  const EventsPersistent& record = _events.Persistent;
  if (record.NeedToShowPopupForLastEvent()) {
    co_await _events.EventsPopups.OpenEventEndedPopup();
    _notifier.RequestMainMenu();
  } else if (!_events.Activator.IsEventActiveAndTimeValid(_eventId)) {
    // It was withdrawn, or the next one has begun, whose levels these cells would start.
    _notifier.RequestMainMenu();
  }
}

}  // namespace Tilvane
