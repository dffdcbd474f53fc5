#pragma once

#include "Features/Meta/ChestQuest/ChestQuestTimer.h"

namespace Tilvane {

class ChestQuestPresenter;
struct MenuVisit;

// The chest quest's popups during one visit to the menu: on entry, and again when a quest ends or starts.
class MenuChestQuest {
 public:
  MenuChestQuest(ChestQuestService& quest, ChestQuestPresenter& presenter, Engine::Loop& loop)
      : _quest(quest), _presenter(presenter), _timer(quest, loop) {}

  Engine::Task<> TryShowChestQuestPopups(MenuVisit& visit);

 private:
  Engine::Task<> OnChestQuestTimerComplete(MenuVisit& visit);

  ChestQuestService& _quest;
  ChestQuestPresenter& _presenter;
  ChestQuestTimer _timer;
  Engine::Connection _timerCompleted;
};

}  // namespace Tilvane
