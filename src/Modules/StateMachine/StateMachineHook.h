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

// Called around every transition. The machine awaits each step.
class IStateMachineHook {
 public:
  virtual ~IStateMachineHook() = default;
  virtual Engine::Task<> OnBeforeEnter(HookEnterPayload payload) { co_return; }
  virtual Engine::Task<> OnAfterEnter(HookEnterPayload payload) { co_return; }
  virtual Engine::Task<> OnBeforeExit(HookExitPayload payload) { co_return; }
  virtual Engine::Task<> OnAfterExit(HookExitPayload payload) { co_return; }

  // Called after the new state has entered. prevState is non-null only with CreateFirst.
  virtual Engine::Task<> OnTransition(IState* prevState, IState& newState) { co_return; }
};

}  // namespace Velmora
