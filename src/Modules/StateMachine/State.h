#pragma once

#include "Engine/Async/Task.h"

namespace Velmora {

// A state. The machine creates a new object for each entry and destroys it soon after the exit.
class IState {
 public:
  virtual ~IState() = default;
  virtual Engine::Task<> OnExit() = 0;
};

// Derive from StateBase<> for a state without a payload, and from StateBase<CoreStatePayload> or the like for
// one with.
template <class TPayload = void>
class StateBase : public IState {
 public:
  virtual Engine::Task<> OnEnter(TPayload payload) = 0;
};

template <>
class StateBase<void> : public IState {
 public:
  virtual Engine::Task<> OnEnter() = 0;
};

}  // namespace Velmora
