#pragma once

#include "Features/Modes/Trivia/World/TriviaLogicContext.h"
#include "Features/Modes/Trivia/World/TriviaLogicWorld.h"
#include "Modules/DataOriented/CoreSystem.h"

namespace Tilvane::Trivia {

// The base of the systems that work on the logic world alone.
class LogicSystem : public Velmora::CoreSystem {
 public:
  LogicSystem(TriviaLogicWorld& world, const TriviaLogicContext& context)
      : _world(world), _context(context) {}

 protected:
  TriviaLogicWorld& _world;
  const TriviaLogicContext& _context;
};

}  // namespace Tilvane::Trivia
