/*
 * Plays the event stage named in the payload and adds the time spent on it to the event's page.
 * That time is the difference between two readings of the play timer, taken at each of its save
 * events.
 */
#include "Features/Modes/Play/EventGameState.h"

#include "Features/Common/Analytics/AnalyticsConstants.h"

namespace Tilvane {

std::optional<LevelInfo> EventGameState::GetNextLevelData() {
  // A stage number the level does not have makes at throw.
  return _events.LevelContainer.GetLoadedLevel().stages.at(Payload().stage);
}

std::unique_ptr<BoardModel> EventGameState::LoadLevel(const LevelInfo& level) {
  return _services.loader.LoadEventLevel(level, Payload().levelNumber, Payload().stage);
}

Engine::Task<> EventGameState::OnFieldReady() {
  Screen().InitializeStages(Payload().stage, _events.LevelContainer.GetLoadedLevel().StagesNum());
  _lastSavedTimeSpentOnLevel = Field().PlayTimer().TimeLeft();
  _timerSaved = Field().PlayTimer().SaveTimersEvent.Subscribe([this] { CountTimeSpent(); });
  co_return;
}

void EventGameState::CountTimeSpent() {
  const float time = Field().PlayTimer().TimeLeft();
  // The new reading replaces the old one in the same step: going from 40 to 47 adds 7. If the
  // reading falls, nothing is added, but the next difference counts from the lower value.
  const float seconds = time - std::exchange(_lastSavedTimeSpentOnLevel, time);
  if (seconds >= 0) _events.Persistent.AddTimeSpent(Payload().eventPage, seconds);
}

Engine::Task<> EventGameState::RequestLevelRestart() {
  co_await _events.Launcher.TryPlayEvent(LevelStartPlacement::Restart, Payload().levelNumber);
}

void EventGameState::GoToMain() {
  if (_events.Activator.IsEventActiveAndTimeValid()) {
    _services.notifier.RequestEvents({.placement = LevelStartPlacement::Restart});
  } else {
    _services.notifier.RequestMainMenu();
  }
}

}  // namespace Tilvane
