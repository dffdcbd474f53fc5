/*
 * Runs the transitions of a state machine whose states are created anew by a factory. Start and
 * Fire both lead to ChangeTo, which exits the old state, creates and enters the new one and awaits
 * the hooks around these steps, in the sequence that _order selects. A busy flag covers the whole
 * change and the exit in Stop; meanwhile Fire drops its trigger and Start throws. Exceptions from
 * states and hooks reach the caller.
 */
#include "Modules/StateMachine/StateMachine.h"

#include <algorithm>

namespace Velmora {

using Engine::NameOf;
using Engine::Task;

namespace {
std::type_index TypeOf(const IState& state) { return typeid(state); }
}  // namespace

void StateMachineBase::AddHook(IStateMachineHook& hook) {
  if (std::ranges::find(_hooks, &hook) != _hooks.end()) {
    throw std::logic_error("This hook already attached to the state machine " +
                           Engine::FullNameOf(typeid(hook)));
  }
  _hooks.push_back(&hook);
}

void StateMachineBase::RemoveHook(IStateMachineHook& hook) { std::erase(_hooks, &hook); }

void StateMachineBase::Allow(Transitions& transitions, Trigger trigger, StateClass target) const {
  if (!transitions.emplace(trigger.number, target).second) {
    throw std::invalid_argument(Engine::Fill("State '{0}' is already configured for '{1}.{2}' trigger.",
                                             NameOf(target.type), _triggerType, trigger.Name()));
  }
}

Task<> StateMachineBase::StartWith(Entry enter) {
  if (_currentState || _isBusy) throw RuntimeStateMachineException("'StateMachine' is already started.");
  _logger.Debug("State machine with trigger type: {0} has been started", _triggerType);
  co_await ChangeTo(_initialState.value(), std::move(enter));
}

// The target is looked up before the busy check, so a trigger without a transition is logged even
// while another transition runs.
Task<> StateMachineBase::FireWith(Trigger trigger, Entry enter) {
  const StateClass* const target = FindTarget(trigger);
  if (!target || _isBusy) co_return;
  _logger.Debug("For state machine with trigger type: {0} triggered transition to the state: {1}",
                _triggerType, NameOf(target->type));
  co_await ChangeTo(*target, std::move(enter));
}

Task<> StateMachineBase::Stop() {
  co_await UntilIdle();
  _leftState.reset();
  if (!_currentState) co_return;
  const Disposable busy = SetBusy();
  co_await Exit(*_currentState, std::nullopt);
  _loop.Retire(std::exchange(_currentState, nullptr));
}

const StateMachineBase::StateClass* StateMachineBase::FindTarget(Trigger trigger) const {
  if (!_currentState && !_leftState) {
    _logger.Error("State Machine 'StateMachine' is not initialized. Use 'Start' method.");
    return nullptr;
  }
  // Without a current state, the one left last still decides, so a trigger can lead on after a
  // failed creation.
  const std::type_index state = _currentState ? TypeOf(*_currentState) : *_leftState;
  const auto configuration = _configurations.find(state);
  if (configuration == _configurations.end()) {
    _logger.Error("State Machine 'StateMachine' has no configuration for '{0}' state.", NameOf(state));
    return nullptr;
  }
  const auto target = configuration->second.find(trigger.number);
  if (target == configuration->second.end()) {
    _logger.Error("State '{0}' is not configured for '{1}.{2}' trigger.", NameOf(state), _triggerType,
                  trigger.Name());
    return nullptr;
  }
  return &target->second;
}

Disposable StateMachineBase::SetBusy() {
  _isBusy = true;
  // The flag falls when the caller's Disposable goes out of scope, also through an exception;
  // otherwise later triggers would be dropped for good.
  return Disposable([this] { _isBusy = false; });
}

Task<> StateMachineBase::ChangeTo(StateClass target, Entry enter) {
  const Disposable busy = SetBusy();
  if (_order == StateMachineOrder::DestroyFirst && _currentState) {
    co_await Exit(*_currentState, target.type);
    _leftState = TypeOf(*_currentState);
    _loop.Retire(std::exchange(_currentState, nullptr));
  }
  std::shared_ptr<IState> state = target.create(_factory);
  // The new state is already the current one while it enters. previous is null after DestroyFirst
  // and on the first start.
  const std::shared_ptr<IState> previous = std::exchange(_currentState, state);
  try {
    for (IStateMachineHook* hook : _hooks) co_await hook->OnBeforeEnter({target.type});
    co_await enter(*state);
    for (IStateMachineHook* hook : _hooks) {
      co_await hook->OnAfterEnter({target.type});
      co_await hook->OnTransition(previous.get(), *state);
    }
  } catch (...) {
    // CreateFirst puts the old state back, which has not exited yet. With DestroyFirst it is gone,
    // and the new state stays current.
    if (_order == StateMachineOrder::CreateFirst) _loop.Retire(std::exchange(_currentState, previous));
    throw;
  }
  if (previous) {
    try {
      co_await Exit(*previous, target.type);
    } catch (...) {
      // The new state has entered and stays current, so the old one is let go although its exit
      // failed.
      _loop.Retire(previous);
      throw;
    }
    _loop.Retire(previous);
  }
  // The machine is still busy here, so a trigger that a handler fires directly is dropped.
  StateChanged(*state);
}

Task<> StateMachineBase::Exit(IState& state, std::optional<std::type_index> target) {
  const HookExitPayload payload{typeid(state), target};
  for (IStateMachineHook* hook : _hooks) co_await hook->OnBeforeExit(payload);
  co_await state.OnExit();
  for (IStateMachineHook* hook : _hooks) co_await hook->OnAfterExit(payload);
}

Task<> StateMachineBase::EnterPlainly(IState& state) {
  // A state that takes a payload fails this cast and becomes current without an OnEnter call.
  if (auto* const entered = dynamic_cast<StateBase<>*>(&state)) co_await entered->OnEnter();
}

}  // namespace Velmora
