/*
 * Joins the streak's record, its popups and the payment of coins. CountWin changes and saves the
 * state at once and returns a snapshot, which ShowAfterWinAsync later turns into the tutorial or
 * the popup. Showing therefore pays nothing, and a popup that is never shown loses no progress.
 */
#include "Features/Meta/Streak/StreakFacade.h"

#include "Features/Economy/Currency/CurrencyService.h"
#include "Features/Meta/Streak/StreakPopupPresenter.h"
#include "Features/Meta/Streak/StreakService.h"

namespace Tilvane {

std::optional<StreakWin> StreakFacade::CountWin() {
  const auto result = _streak.TryIncreaseStreak();
  if (!result) return std::nullopt;

  // Read after the increase and before the claim: currentDay includes today, while
  // nextMilestoneDay is still the milestone just reached. If the claim came first, the popup's bar
  // would aim at the one after it.
  StreakWin win{.isFirstActivation = result->isFirstActivation,
                .popup = {.currentDay = _streak.CurrentStreakDay(),
                          .previousDay = result->previousDay,
                          .nextMilestoneDay = _streak.NextMilestoneDay(),
                          .lastClaimedMilestoneDay = _streak.LastClaimedMilestoneDay()}};
  // The tutorial shows no prize, so a milestone on the very first day waits for the second.
  if (result->isMilestone && !result->isFirstActivation) {
    win.popup.mode = StreakPopupMode::MilestoneReached;
    win.popup.milestoneReward = PayMilestone(result->milestoneReward);
  }
  return win;
}

int StreakFacade::PayMilestone(int reward) {
  _streak.ClaimMilestone();
  // A payment that AddFromLevel turns down is reported as 0, so the popup doesn't show coins that
  // weren't added.
  return _coins.Core().AddFromLevel(reward) ? reward : 0;
}

Engine::Task<> StreakFacade::ShowAfterWinAsync(StreakWin win) {
  return win.isFirstActivation ? _popups.ShowTutorialAsync() : _popups.ShowPopupWithArgsAsync(win.popup);
}

std::optional<StreakWidgetState> StreakFacade::WidgetState() const {
  // Without the second check the widget would show a 0 before the first counted win.
  if (!_streak.IsEnabled() || !_streak.IsActivated()) return std::nullopt;
  return StreakWidgetState{_streak.CurrentStreakDay(), _streak.IsStreakIncreasedToday()};
}

Engine::Task<bool> StreakFacade::HandleWidgetClickAsync(int levelNumber) {
  return _popups.ShowFromWidgetAsync(levelNumber);
}

}  // namespace Tilvane
