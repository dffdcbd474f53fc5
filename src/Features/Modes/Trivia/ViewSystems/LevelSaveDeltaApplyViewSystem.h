#pragma once

#include "Features/Modes/Trivia/ViewSystems/ViewSystem.h"

namespace Tilvane::Trivia {

// Shows a restored round at once. The rules have been restored by then, and all views exist.
class LevelSaveDeltaApplyViewSystem : public ViewSystem {
 public:
  using ViewSystem::ViewSystem;
  void Initialize() override;

 private:
  void RestoreStyles();
  void RestoreCards();
  void RestoreTiles();
};

}  // namespace Tilvane::Trivia
