#pragma once

#include "Modules/DataOriented/CoreSystem.h"

namespace Tilvane::Trivia {

struct TriviaGameplayContext;
struct TriviaLogicWorld;
struct TriviaViewWorld;

// Appends the view systems of a round, in the order in which they run.
void CreateViewSystems(Velmora::SystemList& viewSystems, TriviaLogicWorld& logicWorld,
                       TriviaViewWorld& viewWorld, const TriviaGameplayContext& gameplayContext);

}  // namespace Tilvane::Trivia
