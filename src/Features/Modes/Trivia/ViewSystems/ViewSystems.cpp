/*
 * Builds the list of view systems for a round. The order is part of the behaviour, since systems
 * rely on records that earlier ones have put into the view world. Hints, restoring and
 * auto-complete join only when the level or its settings call for them.
 */
#include "Features/Modes/Trivia/ViewSystems/ViewSystems.h"

#include "Features/Modes/Trivia/ViewSystems/CategoryViewSystem.h"
#include "Features/Modes/Trivia/ViewSystems/FeedbackViewSystems.h"
#include "Features/Modes/Trivia/ViewSystems/LevelSaveDeltaApplyViewSystem.h"

namespace Tilvane::Trivia {

namespace {

// The fold over the comma operator runs from left to right, so the systems are appended in the
// order of the template arguments.
template <class... Systems>
void Append(Velmora::SystemList& list, TriviaLogicWorld& logic, TriviaViewWorld& view,
            const TriviaGameplayContext& context) {
  (list.push_back(std::make_unique<Systems>(logic, view, context)), ...);
}

}  // namespace

void CreateViewSystems(Velmora::SystemList& viewSystems, TriviaLogicWorld& logicWorld,
                       TriviaViewWorld& viewWorld, const TriviaGameplayContext& gameplayContext) {
  const TriviaLogicContext& logic = gameplayContext.LogicContext;
  Append<GameStateViewSystem, CategoryViewSystem, AdBreakViewSystem>(viewSystems, logicWorld, viewWorld,
                                                                     gameplayContext);
  if (logic.ResourceData.HintEnabled) {
    Append<ResourceViewSystem, HintViewSystem>(viewSystems, logicWorld, viewWorld, gameplayContext);
  }
  Append<AudioViewSystem, HapticViewSystem>(viewSystems, logicWorld, viewWorld, gameplayContext);
  // Must come after GameStateViewSystem, whose Initialize creates the hearts that the restoring
  // system marks as lost.
  if (logic.LevelData.HasSaveDelta()) {
    Append<LevelSaveDeltaApplyViewSystem>(viewSystems, logicWorld, viewWorld, gameplayContext);
  }
  if (logic.CheatData.IsCheatEnabled)
    Append<CheatViewSystem>(viewSystems, logicWorld, viewWorld, gameplayContext);
}

}  // namespace Tilvane::Trivia
