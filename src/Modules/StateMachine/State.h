#pragma once

#include "Engine/Async/Task.h"

namespace Velmora {

// One stay in a state: made on the way in, gone soon after the way out.
class IState {
 public:
  virtual ~IState() = default;
  virtual Engine::Task<> OnExit() = 0;
};

// class MainMenuState : public StateBase<> is entered as it is, class CoreGameState : public
// StateBase<CoreStatePayload> with what it needs to know.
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
