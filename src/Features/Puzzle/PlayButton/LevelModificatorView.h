#pragma once

#include "Engine/Scene/Component.h"
#include "Features/Puzzle/PlayButton/PlayButtonSetup.h"

namespace Tilvane {

// The pennant that names a level's kind. It is as wide as its text needs.
class LevelModificatorView : public Engine::Component {
 public:
  // A kind that has no badge of its own leaves text and color as they are.
  void SetupLevelModificator(LevelModificatorType type);
};

}  // namespace Tilvane
