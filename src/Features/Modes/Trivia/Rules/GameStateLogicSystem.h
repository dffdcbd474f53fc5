#pragma once

#include "Features/Modes/Trivia/Rules/LogicSystem.h"

namespace Tilvane::Trivia {

// Keeps the hearts and the progress, and decides win and loss.
class GameStateLogicSystem : public LogicSystem {
 public:
  using LogicSystem::LogicSystem;

  void Initialize() override;
  void Update() override;

 private:
  void OnHealthAdd(bool adWatchedSuccessfully);
  void OnWrongDrop(CategoryHandle categoryId);
  void OnRightDrop();
  void SetGameState(GameState newState);

  Engine::Connection _healthAdded;
};

}  // namespace Tilvane::Trivia
