/*
 * Takes a tapped level of the active event to the core game. TryPlayEvent waits for the content,
 * picks the stage, checks and loads it, then selects the saved board, shows an interstitial and
 * requests the game. Up to the load a refusal leaves the player's record untouched. The guard on
 * launches spans the whole path, waits included.
 */
#include "Features/Modes/Events/EventsLevelLauncher.h"

#include <algorithm>

#include "Features/Common/Analytics/AnalyticsConstants.h"
#include "Features/Common/ContentAvailability/ContentAvailabilityService.h"
#include "Features/Common/Logging/Logger.h"
#include "Features/Common/Navigation/ChangeRootStateNotifier.h"
#include "Features/Economy/Ads/Interstitials.h"
#include "Features/Modes/Events/EventLevelContainer.h"
#include "Features/Modes/Events/EventsActivator.h"
#include "Features/Modes/Events/EventsPersistent.h"
#include "Features/Modes/Events/EventsSettings.h"
#include "Features/Modes/LevelAnalytics/LevelAnalyticsTracker.h"

namespace Tilvane {

// The placement is taken by value because the coroutine still needs it after its waits, when a
// caller's string may be gone.
Engine::Task<bool> EventsLevelLauncher::TryPlayEvent(std::string placement, int level) {
  if (_launches.IsAny()) co_return false;
  // Nothing is awaited between the check and this line, so two calls on the same loop can't both
  // get through. The hold lives in the coroutine's frame and ends with it on each way out.
  const auto busy = _launches.Take();
  if (!co_await _availability.WaitUntilLevelIsAvailableWithPopup({LevelType::Events})) co_return false;
  // Read after the wait, so that the id and the stage are those in force when the level is loaded.
  const std::string eventId = _persistent.CurrentEventId();
  const int stage = StageToPlay(level);
  if (!TryLoadLevel(placement, eventId, stage, level)) co_return false;

  // Asked before SetLevelData selects the board below, so it tells whether a board of this stage
  // was already saved. That decides between a continued and a new level in the analytics.
  const bool hasProgress = _persistent.GetEventLevelData(level, stage) != nullptr;
  const LevelInfo& info = _levels.GetLoadedLevel().stages[stage];
  const CoreStatePayload payload{
      .levelNumber = level,
      .levelType = LevelType::Events,
      .hasLevelProgress = hasProgress,
      .analyticLevelStatus = hasProgress ? AnalyticLevelStatus::Continue : AnalyticLevelStatus::New,
      .stage = stage,
      .eventId = eventId,
      .eventPage = _settings.GetPartNumForLevel(eventId, level),
      .isTextLevel = info.textLevel};

  _persistent.SetLevelData(level, stage);
  // The game is requested once this wait is over, whatever came of the interstitial. Levels count
  // from 0 here and from 1 in the report, so level 0 is sent as 1.
  co_await _interstitials.TryShow({.placement = "events_screen",
                                   .levelId = info.uuid,
                                   .levelType = AnalyticsConstants::AnalyticLevelTypeLiveopsKey,
                                   .levelOrder = level + 1});
  _notifier.RequestCoreGame(_tracker.WithStartEvent(payload, placement));
  co_return true;
}

// New content may have fewer stages than the player has won of a level that is not complete.
int EventsLevelLauncher::StageToPlay(int level) const {
  const int won = _persistent.LevelsStages(level);
  const auto found = _levels.LevelsData().find(level);
  if (found == _levels.LevelsData().end() || _persistent.IsLevelComplete(level)) return won;
  // If 3 stages are won and the new content has 3, the indexes end at 2, so stage 2 is played
  // again and completes the level. A level without stages would give -1, which TryLoadLevel
  // refuses. A complete level keeps its count, so it isn't turned into a replay of its last stage.
  return std::min(won, found->second.StagesNum() - 1);
}

// The checks run from the cheapest to the load itself, so nothing is loaded for an invalid index
// or an event that is over. Each refusal has its own log entry.
bool EventsLevelLauncher::TryLoadLevel(const std::string& placement, const std::string& eventId, int stage,
                                       int level) {
  if (eventId.empty()) {
    Logger().Error("Event level tried to start, but eventId is empty");
  } else if (stage < 0 || level < 0) {
    Logger().Error("Event level tried to start, but stage or level is invalid: {0}, stage: {1}, level: {2}",
                   eventId, stage, level);
  } else if (!_activator.IsEventActiveAndTimeValid(eventId)) {
    Logger().Error(
        "Event level tried to start, but the event isn't set as active or time is invalid eventId={0}, "
        "placement={1}, CurrentEventId={2}",
        eventId, placement, eventId);
  } else if (!_levels.TryLoadLevel(eventId, stage, level)) {
    Logger().Error("Failed to load event level for eventId: {0}, stage: {1}, level: {2}", eventId, stage,
                   level);
  } else {
    return true;
  }
  return false;
}

}  // namespace Tilvane
