#pragma once

#include "Features/Modes/Play/GameStateBase.h"

namespace Tilvane {

// Plays the player's next level of the default sequence.
class CoreGameState : public GameStateBase {
 public:
  CoreGameState(Services& services, ILevelsConverterHandler& levels)
      : GameStateBase(services), _levels(levels) {}

 private:
  std::optional<LevelInfo> GetNextLevelData() override;
  std::unique_ptr<BoardModel> LoadLevel(const LevelInfo& level) override;
  Engine::Task<> RequestLevelRestart() override;

  ILevelsConverterHandler& _levels;
};

}  // namespace Tilvane
