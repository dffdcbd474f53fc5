/*
 * Joins the rules of a round to its views and analytics, and drives them tick by tick. The round
 * is built first, since the view world takes its sizes from it and the later systems read its
 * world. Both worlds' event queues are swapped only after every system has run, so all of them see
 * the same events in a tick.
 */
#include "Features/Modes/Trivia/State/TriviaCoreGameplayController.h"

#include "Features/Modes/Trivia/Analytics/ObservableSystems.h"
#include "Features/Modes/Trivia/ViewSystems/ViewSystems.h"

namespace Tilvane::Trivia {

namespace {

void CreateObservableSystems(Velmora::SystemList& systems, TriviaLogicWorld& logicWorld,
                             const TriviaViewWorld& viewWorld, const TriviaLogicContext& context) {
  systems.push_back(std::make_unique<AnalyticsObservableSystem>(logicWorld, viewWorld, context));
  // Tied to the same flag as ResourceLogicSystem, which adds the resource record.
  if (context.ResourceData.HintEnabled)
    systems.push_back(std::make_unique<ResourceAnalyticsObservableSystem>(logicWorld, context));
}

}  // namespace

// The round and the systems are given the member _context, not the moved-from parameter, so
// _context must stay declared first.
TriviaCoreGameplayController::TriviaCoreGameplayController(TriviaGameplayContext context)
    : _context(std::move(context)),
      _round(_context.LogicContext),
      _viewWorld(
          _round.World().TileAmount, _round.World().CategoryEntities.Length(),
          static_cast<std::uint16_t>(_context.ViewContext.CategoryStyleSettings.CategoryStyleSettings.size()),
          _context.LogicContext.RemoteConfig.HealthAmount) {
  CreateViewSystems(_systems, _round.World(), _viewWorld, _context);
  CreateObservableSystems(_systems, _round.World(), _viewWorld, _context.LogicContext);
  for (const auto& system : _systems) system->Initialize();
  _round.SaveTriviaGameState();  // only now, because the view systems give the cards their colours
}

bool TriviaCoreGameplayController::Update() {
  _round.Update();
  for (const auto& system : _systems) system->Update();
  // Both queues must be swapped in every tick. The first result is kept in a variable and the view
  // swap stands left of the ||, so neither call can be skipped by short-circuiting.
  const bool hasRuleEvents = _round.World().CleanSwapEventQueues();
  return _viewWorld.CleanSwapEventQueues() || hasRuleEvents;
}

}  // namespace Tilvane::Trivia
