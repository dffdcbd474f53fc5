#pragma once

#include "Features/Modes/Trivia/Rules/TriviaRound.h"
#include "Features/Modes/Trivia/Views/TickSystemManager.h"
#include "Features/Modes/Trivia/World/TriviaGameplayContext.h"
#include "Features/Modes/Trivia/World/TriviaViewWorld.h"

namespace Tilvane::Trivia {

// Runs one level: in each tick the rules, then the view systems, then the observers. What any of them raises
// is read by all of them in the next tick.
class TriviaCoreGameplayController : public ITickable {
 public:
  // Builds the worlds and the views.
  explicit TriviaCoreGameplayController(TriviaGameplayContext context);

  bool Update() override;

  TriviaRound& Round() { return _round; }
  const TriviaLogicContext& LogicContext() const { return _context.LogicContext; }

 private:
  TriviaGameplayContext _context;
  TriviaRound _round;
  TriviaViewWorld _viewWorld;
  Velmora::SystemList _systems;  // the view systems, then the observers
};

}  // namespace Tilvane::Trivia
