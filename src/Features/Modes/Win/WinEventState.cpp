/*
 * Fills the win screen for a stage of an event level, reports finished parts of the event and
 * decides where the player goes next. What is shown and sent is derived from the won stage in the
 * payload, the loaded level and the event's settings. Both ways out check first whether the event
 * is still running, because it can end while the screen is open.
 */
#include "Features/Modes/Win/WinEventState.h"

#include "Features/Common/Analytics/AnalyticsConstants.h"
#include "Features/Common/Localization/LocalizationExtensions.h"
#include "Features/Common/Logging/Logger.h"
#include "Features/Common/User/UserDataProvider.h"
#include "Features/Modes/Win/WinScreenView.h"
#include "Features/Modes/WinCount/WinReport.h"

namespace Tilvane {

namespace {

constexpr const char* StageCompleted = "DC_StageCompleted";
constexpr const char* TextCompleted = "Event_Win_Level_Title";

}  // namespace

Engine::Task<> WinEventState::InitWinScreen(WinScreenView& screen) {
  const CoreStatePayload& won = WonStage();
  const EventLevelsData& level = _events.LevelContainer.GetLoadedLevel();
  const bool isComplete = _events.Persistent.IsLevelComplete(won.levelNumber);
  const int partIndex = _events.Settings.GetPartNumForLevel(won.eventId, won.levelNumber);
  const EventPart part = _events.Settings.GetParts(won.eventId)[partIndex];
  // Stages count from 0, so stage 0 is shown as 1. The index in the part is relative: level 12 of
  // a part whose first level is 9 has index 3. The picture stays empty until the whole level is
  // complete.
  screen.InitializeEvent(
      {.common = GetWinScreenData(
           isComplete ? GetLocalizedString(TextCompleted) : GetLocalizedString(StageCompleted, won.stage + 1),
           _playButtons.GetPlayButtonSetupContainer(won.stage, level.stages.at(won.stage), won.levelType,
                                                    isComplete)),
       .isStageCompleted = isComplete,
       .currentStage = won.stage,
       .totalStages = level.StagesNum(),
       .currentLevelIndexInStage = won.levelNumber - part.firstLevelIndex,
       .eventStageSize = part.Side(),
       .rewardPicture = isComplete ? _events.Settings.GetEventStagePicture(won.eventId, partIndex) : ""});
  co_return;
}

void WinEventState::InitInInheritedView() {
  // A failure in analytics is logged here, so that it doesn't keep the win screen from opening.
  try {
    if (const std::optional<int> part = Report().completedEventPart) SendPartAnalytics(*part);
  } catch (const std::exception& error) {
    Logger().Error("WinEventState analytics exception, {0}", error.what());
  }
}

// The last part closes the event instead of opening another part. With three parts, finishing part
// 1 starts part 2, while finishing part 2 ends the event, since 2 + 1 is not below 3.
void WinEventState::SendPartAnalytics(int part) {
  const std::string& eventId = WonStage().eventId;
  _events.Analytics.SendShowEventPhaseFinish(eventId, part);
  if (part + 1 < _events.Settings.GetPartsNum(eventId)) {
    _events.Analytics.SendShowEventPhaseStart(eventId, part + 1);
  } else {
    _events.Analytics.SendShowEventFinish(eventId, AnalyticConstants::ResultWin);
  }
}

Engine::Task<> WinEventState::OnNextLevelButtonClick() {
  _user.ResetLevelAttempts();
  TryShowWinInterstitial();
  // With no time or no levels left there is nothing to launch, so the player goes to the main
  // menu.
  if (!_events.Activator.IsEventActiveAndTimeValid() || _events.Persistent.IsEventFullyCompleted()) {
    _notifier.RequestMainMenu();
  } else {
    co_await _events.Launcher.TryPlayEvent("events_win", WonStage().levelNumber);
  }
}

void WinEventState::ToMainMenuButtonClick() {
  // An event that has ended has no screen to return to, so the base class handles the click and
  // the lines below are skipped.
  if (!_events.Activator.IsEventActiveAndTimeValid()) return WinStateBase::ToMainMenuButtonClick();
  _notifier.RequestEvents({.placement = LevelStartPlacement::Win});
  TryShowWinInterstitial();
}

}  // namespace Tilvane
