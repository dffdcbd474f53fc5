#pragma once

#include "Features/Modes/Trivia/Rules/LogicSystem.h"

namespace Tilvane::Trivia {

// Writes a saved round over the new records. The save has been fitted to the level.
class LevelSaveDeltaApplySystem : public LogicSystem {
 public:
  using LogicSystem::LogicSystem;

  void Initialize() override;
};

}  // namespace Tilvane::Trivia
