#pragma once

#include "Features/Modes/Daily/DailyChallengeLauncher.h"
#include "Features/Modes/Daily/DailyChallengeLevelsContainer.h"
#include "Features/Modes/Play/GameStateBase.h"

namespace Tilvane {

// Plays one stage of the day that the launcher has selected. Leaving it leads to the calendar.
class DailyGameState : public GameStateBase {
 public:
  DailyGameState(Services& services, DailyChallengeLevelsContainer& levels, DailyChallengeLauncher& launcher)
      : GameStateBase(services), _levels(levels), _launcher(launcher) {}

 private:
  std::optional<LevelInfo> GetNextLevelData() override;
  std::unique_ptr<BoardModel> LoadLevel(const LevelInfo& level) override;
  Engine::Task<> OnFieldReady() override;
  Engine::Task<> RequestLevelRestart() override;
  void GoToMain() override { _services.notifier.RequestDaily(); }

  DailyChallengeLevelsContainer& _levels;
  DailyChallengeLauncher& _launcher;
};

}  // namespace Tilvane
