/*
 * Shows the chest quest's popups and repeats the round whenever the quest timer completes. Each
 * round sets the timer again, so the cycle goes on until a round finds the quest disabled.
 */
#include "Features/Shell/Menu/MenuChestQuest.h"

#include "Features/Meta/ChestQuest/ChestQuestPresenter.h"
#include "Features/Shell/Menu/MenuActions.h"

namespace Tilvane {

Engine::Task<> MenuChestQuest::TryShowChestQuestPopups(MenuVisit& visit) {
  if (!_quest.IsEnabled()) co_return;
  // Set before the popups, since the quest may end while one is open.
  _timer.Initialize();
  // WhenQuiet holds back the whole round, so a timer that completes during an action or a popup
  // opens nothing over it.
  _timerCompleted = _timer.TimerCompleted.Subscribe(
      [this, &visit] { visit.flows.Start(visit.flows.WhenQuiet(OnChestQuestTimerComplete(visit))); });

  const bool wantsToPlay = co_await _presenter.TryShowChestQuestPopups(visit.screen);
  visit.screen.InitializeChestQuestButton(_quest.WidgetData());
  if (wantsToPlay) visit.flows.StartAction(visit.actions.StartLevelAsync());
}

Engine::Task<> MenuChestQuest::OnChestQuestTimerComplete(MenuVisit& visit) {
  _quest.CheckActiveQuestInSchedule();
  visit.screen.InitializeChestQuestButton(_quest.WidgetData());
  co_await TryShowChestQuestPopups(visit);
}

}  // namespace Tilvane
