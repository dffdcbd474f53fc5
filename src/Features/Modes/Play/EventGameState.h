#pragma once

#include "Features/Modes/Events/EventsService.h"
#include "Features/Modes/Play/GameStateBase.h"

namespace Tilvane {

// Plays one stage of the level that the event's launcher has loaded. Once the event is over, leaving and
// restarting both lead to the menu.
class EventGameState : public GameStateBase {
 public:
  EventGameState(Services& services, EventsService& events) : GameStateBase(services), _events(events) {}

 private:
  std::optional<LevelInfo> GetNextLevelData() override;
  std::unique_ptr<BoardModel> LoadLevel(const LevelInfo& level) override;
  Engine::Task<> OnFieldReady() override;
  Engine::Task<> RequestLevelRestart() override;
  void GoToMain() override;
  void CountTimeSpent();

  EventsService& _events;
  float _lastSavedTimeSpentOnLevel = 0;
  Engine::Connection _timerSaved;
};

}  // namespace Tilvane
