#pragma once

#include <optional>
#include <typeindex>

#include "Modules/StateMachine/State.h"

namespace Velmora {

struct HookEnterPayload {
  std::type_index targetType;
};

struct HookExitPayload {
  std::type_index currentType;
  std::optional<std::type_index> targetType;  // none when the machine stops
};

// Takes part in every change of state. The machine waits for each step.
class IStateMachineHook {
 public:
  virtual ~IStateMachineHook() = default;
  virtual Engine::Task<> OnBeforeEnter(HookEnterPayload payload) { co_return; }
  virtual Engine::Task<> OnAfterEnter(HookEnterPayload payload) { co_return; }
  virtual Engine::Task<> OnBeforeExit(HookExitPayload payload) { co_return; }
  virtual Engine::Task<> OnAfterExit(HookExitPayload payload) { co_return; }

  // After the new state has entered. The old one is still there only where the new one enters first.
  virtual Engine::Task<> OnTransition(IState* prevState, IState& newState) { co_return; }
};

}  // namespace Velmora
