/*
 * Decides which race screen or popup the player gets, and keeps flows from overlapping. Both
 * public flows first take a hold on _flows. The automatic one then refreshes the race state: a
 * finished race goes straight to the race screen, an offered one through the start popup and the
 * actual start. Failures inside that flow are caught and logged at its top, so the steps below it
 * simply throw.
 */
#include "Features/Meta/Race/RaceController.h"

#include "Features/Common/Logging/Logger.h"
#include "Features/Common/Popups/GenericPopup.h"
#include "Features/Meta/Race/RaceConstants.h"

namespace Tilvane {

using Engine::Task;

bool RaceControllerRemake::IsHeldBackByChestQuest() const {
  return _chestQuest.IsQuestActive() && _race->CurrentRaceState() != RaceState::Finished;
}

Task<bool> RaceControllerRemake::TryRunInitializeRaceFlowAsync(RaceFlowContext context) {
  if (_flows.IsAny()) co_return false;
  // Lives in the coroutine's frame, so the hold is given back on return, on an exception and when
  // the task is destroyed.
  const auto running = _flows.Take();
  try {
    // Must come before the switch: a race whose time ran out while nobody looked becomes Finished
    // only here.
    _race->UpdateRaceState();
    switch (_race->CurrentRaceState()) {
      case RaceState::Finished: co_await OpenRaceScreen(context); co_return true;
      case RaceState::Enabled: co_await RunStartRaceFlowAsync(context); co_return true;
      default: co_return false;
    }
  } catch (const Engine::Cancelled&) {
    co_return false;
  } catch (...) {
    Logger().Error(std::current_exception(), "Error occurred while running race flow");
    co_return false;
  }
}

Task<> RaceControllerRemake::OpenRacePopupWithInternetCheckAsync(RaceFlowContext context) {
  if (_flows.IsAny()) co_return;
  const auto running = _flows.Take();
  co_await OpenRaceScreen(context);
}

Task<> RaceControllerRemake::OpenRaceScreen(const RaceFlowContext& context) {
  return _internet.IsReachable() ? _presenter->OpenRacePopupAsync(context) : OpenNoInternetConnectionPopup();
}

Task<> RaceControllerRemake::RunStartRaceFlowAsync(const RaceFlowContext& context) {
  co_await RunRaceStartPopupFlowAsync(context);
  if (co_await _race->TryStartNewRaceAsync()) {
    co_await OpenRaceScreen(context);
  } else {
    co_await OpenNoInternetConnectionPopup();
  }
}

Task<> RaceControllerRemake::RunRaceStartPopupFlowAsync(const RaceFlowContext& context) {
  const std::string name = RaceConstants::RaceStartAnalyticPopupName;
  const auto answer = co_await _popups.Show<GenericPopup>(
      {.address = RaceConstants::RaceStartPopupKey, .haptics = HapticsType::LightImpact}, [&](GenericPopup&) {
        _tracker.SendPopupShowEvent(name, context.placement, true, context.levelNum,
                                    context.analyticsLevelType);
      });
  // Throwing here keeps the race from being started, and the offer stays open for a later flow.
  if (!answer) throw std::runtime_error("The race's start popup has given no answer.");
  _tracker.SendPopupActionEvent(name, context.placement, PlayerClickType::Continue, context.levelNum,
                                context.analyticsLevelType);
}

Task<> RaceControllerRemake::OpenNoInternetConnectionPopup() {
  // Stays set for the controller's lifetime. HasReportedNoConnection also asks for the current
  // network, so a restored connection silences it.
  _hasReportedNoConnection = true;
  return _noInternet.Show({.isSilent = true});
}

}  // namespace Tilvane
