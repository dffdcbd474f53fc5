#pragma once

#include "Features/Modes/Trivia/Rules/LogicSystem.h"

namespace Tilvane::Trivia {

// Keeps what the hint button shows: the coins, the stock of hints and their price.
class ResourceLogicSystem : public LogicSystem {
 public:
  using LogicSystem::LogicSystem;

  void Initialize() override;
  void Update() override;

 private:
  void ReadResources();

  Engine::Connection _resourcesUpdated;
};

}  // namespace Tilvane::Trivia
