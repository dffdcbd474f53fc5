#pragma once

#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <stdexcept>
#include <string>
#include <typeindex>
#include <vector>

#include "Engine/Core/EnumName.h"
#include "Engine/Core/TypeName.h"
#include "Engine/Loop/Loop.h"
#include "Modules/Di/Disposable.h"
#include "Modules/Di/Factory.h"
#include "Modules/Logging/Logger.h"
#include "Modules/StateMachine/StateMachineHook.h"

namespace Velmora {

enum class StateMachineOrder {
  DestroyFirst,  // the old state leaves before the new one is made
  CreateFirst    // the old state leaves when the new one has entered; if that fails, it stays
};

class RuntimeStateMachineException : public std::logic_error {
 public:
  using std::logic_error::logic_error;
};

// The part of a state machine that doesn't depend on the trigger type.
class StateMachineBase {
 public:
  // Hooks are called in the order in which they were added. Don't add or remove one during a transition.
  void AddHook(IStateMachineHook& hook);
  void RemoveHook(IStateMachineHook& hook);

  IState* CurrentState() const { return _currentState.get(); }

  // Waits for a running transition, then exits the current state. The machine can be started again.
  Engine::Task<> Stop();

  // co_await machine.UntilIdle() before firing: triggers are dropped during a transition.
  auto UntilIdle() {
    return _loop.Until([this] { return !_isBusy; });
  }

  // Raised at the end of every transition.
  Engine::Signal<IState&> StateChanged;

 protected:
  struct StateClass {
    std::type_index type;
    std::shared_ptr<IState> (*create)(IFactory& factory);
  };
  // A trigger of any enumeration.
  struct Trigger {
    int number;
    std::string (*nameOf)(int number);
    std::string Name() const { return nameOf(number); }
  };
  using Transitions = std::map<int, StateClass>;  // by the trigger's number
  using Entry = std::move_only_function<Engine::Task<>(IState&)>;

  StateMachineBase(std::string triggerType, IFactory& factory, Engine::Loop& loop, ILogger& logger)
      : _triggerType(std::move(triggerType)), _factory(factory), _loop(loop), _logger(logger) {}

  template <class TState>
  static StateClass ClassOf() {
    return {typeid(TState),
            [](IFactory& factory) -> std::shared_ptr<IState> { return factory.Create<TState>(); }};
  }

  static Engine::Task<> EnterPlainly(IState& state);

  template <class TPayload>
  static Entry EnterWith(TPayload payload) {
    return [payload = std::move(payload)](IState& state) mutable {
      if (auto* const entered = dynamic_cast<StateBase<TPayload>*>(&state))
        return entered->OnEnter(std::move(payload));
      throw RuntimeStateMachineException(Engine::NameOf(typeid(state)) + " is not entered with a " +
                                         Engine::NameOf<TPayload>() + ".");
    };
  }

  void Allow(Transitions& transitions, Trigger trigger, StateClass target) const;
  Engine::Task<> StartWith(Entry enter);
  Engine::Task<> FireWith(Trigger trigger, Entry enter);

  std::map<std::type_index, Transitions> _configurations;
  std::optional<StateClass> _initialState;
  StateMachineOrder _order = StateMachineOrder::DestroyFirst;

 private:
  const StateClass* FindTarget(Trigger trigger) const;
  Disposable SetBusy();
  Engine::Task<> ChangeTo(StateClass target, Entry enter);
  Engine::Task<> Exit(IState& state, std::optional<std::type_index> target);

  const std::string _triggerType;
  IFactory& _factory;
  Engine::Loop& _loop;
  ILogger& _logger;
  std::vector<IStateMachineHook*> _hooks;
  std::shared_ptr<IState> _currentState;
  // The state left last. Its transitions apply if its successor could not be created.
  std::optional<std::type_index> _leftState;
  bool _isBusy = false;
};

// An asynchronous state machine that runs one transition at a time. The container creates a new state object
// for each entry. The tasks of Start, Fire and Stop must be owned by the machine's owner: a state's own task
// would be destroyed in the middle of the transition.
template <class TTrigger>
class StateMachine : public StateMachineBase {
 public:
  // The transitions from one state.
  class StateConfiguration {
   public:
    StateConfiguration(StateMachine& machine, Transitions& transitions)
        : _machine(machine), _transitions(transitions) {}

    // Throws std::invalid_argument when the trigger already has a transition.
    template <class TTarget>
    StateConfiguration& AllowTransition(TTrigger trigger) {
      _machine.Allow(_transitions, TriggerOf(trigger), ClassOf<TTarget>());
      return *this;
    }

   private:
    StateMachine& _machine;
    Transitions& _transitions;
  };

  StateMachine(IFactory& factory, Engine::Loop& loop, ILogger& logger)
      : StateMachineBase(Engine::NameOf<TTrigger>(), factory, loop, logger) {}

  template <class TState>
  StateMachine& SetInitialState() {
    _initialState = ClassOf<TState>();
    Configure<TState>();
    return *this;
  }
  StateMachine& SetOrder(StateMachineOrder order) {
    _order = order;
    return *this;
  }
  template <class TState>
  StateConfiguration Configure() {
    return {*this, _configurations[typeid(TState)]};
  }

  // Enters the initial state. Throws RuntimeStateMachineException when the machine is in a state already.
  Engine::Task<> Start() { return StartWith(EnterPlainly); }
  template <class TPayload>
  Engine::Task<> Start(TPayload payload) {
    return StartWith(EnterWith(std::move(payload)));
  }

  // Runs the trigger's transition from the current state. A trigger without one is logged and dropped; a
  // trigger fired during a transition is dropped silently.
  Engine::Task<> Fire(TTrigger trigger) { return FireWith(TriggerOf(trigger), EnterPlainly); }
  template <class TPayload>
  Engine::Task<> Fire(TTrigger trigger, TPayload payload) {
    return FireWith(TriggerOf(trigger), EnterWith(std::move(payload)));
  }

 private:
  static Trigger TriggerOf(TTrigger trigger) {
    return {static_cast<int>(trigger),
            [](int number) { return Engine::NameOf(static_cast<TTrigger>(number)); }};
  }
};

}  // namespace Velmora
