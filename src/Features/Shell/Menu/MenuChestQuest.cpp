#include "Features/Shell/Menu/MenuChestQuest.h"

#include "Features/Meta/ChestQuest/ChestQuestPresenter.h"
#include "Features/Shell/Menu/MenuActions.h"

namespace Tilvane {

Engine::Task<> MenuChestQuest::TryShowChestQuestPopups(MenuVisit& visit, MenuActions& actions) {
  if (!_quest.IsEnabled()) co_return;
  // Set before the popups, since the quest may end while one is open.
  _timer.Initialize();
  _timerCompleted = _timer.TimerCompleted.Subscribe([this, &visit, &actions] {
    visit.flows.Start(visit.flows.WhenQuiet(OnChestQuestTimerComplete(visit, actions)));
  });

  const bool wantsToPlay = co_await _presenter.TryShowChestQuestPopups(visit.screen);
  visit.screen.InitializeChestQuestButton(_quest.WidgetData());
  if (wantsToPlay) visit.flows.StartAction(actions.StartLevelAsync());
}

Engine::Task<> MenuChestQuest::OnChestQuestTimerComplete(MenuVisit& visit, MenuActions& actions) {
  _quest.CheckActiveQuestInSchedule();
  visit.screen.InitializeChestQuestButton(_quest.WidgetData());
  co_await TryShowChestQuestPopups(visit, actions);
}

}  // namespace Tilvane
