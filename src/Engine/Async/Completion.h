#pragma once

#include <exception>
#include <memory>
#include <optional>
#include <type_traits>
#include <variant>

#include "Engine/Async/Task.h"
#include "Engine/Async/Waiting.h"

namespace Engine {

// A result that is set later, like a promise. Any number of coroutines may await it, before or after it is
// set; they resume inside the call that sets it, in the order in which they began to wait. Copies share the
// result.
template <class T = void>
class Completion {
  using Value = std::conditional_t<std::is_void_v<T>, std::monostate, T>;

 public:
  // Set, Fail and Cancel return false when the result was already set.
  bool Set(Value value = {})
    requires std::is_default_constructible_v<Value>
  {
    return Finish([&](State& state) { state.value.emplace(std::move(value)); });
  }
  bool Set(Value value)
    requires(!std::is_default_constructible_v<Value>)
  {
    return Finish([&](State& state) { state.value.emplace(std::move(value)); });
  }
  bool Fail(std::exception_ptr failure) {
    return Finish([&](State& state) { state.failure = std::move(failure); });
  }
  bool Cancel() { return Fail(std::make_exception_ptr(Cancelled())); }

  bool IsDone() const { return _state->IsDone(); }

  auto Wait() const {
    struct Awaiter : Waiter {
      explicit Awaiter(std::shared_ptr<State> awaited) : state(std::move(awaited)) {}
      bool await_ready() const { return state->IsDone(); }
      void await_suspend(std::coroutine_handle<> continuation) { state->waiters.Add(*this, continuation); }
      T await_resume() const {
        if (state->failure) std::rethrow_exception(state->failure);
        if constexpr (!std::is_void_v<T>) return *state->value;
      }
      std::shared_ptr<State> state;
    };
    return Awaiter(_state);
  }

 private:
  struct State {
    bool IsDone() const { return value.has_value() || failure; }
    std::optional<Value> value;
    std::exception_ptr failure;
    WaitList waiters;
  };

  template <class Change>
  bool Finish(Change change) {
    if (IsDone()) return false;
    auto state = _state;
    change(*state);
    state->waiters.ResumeAll();
    return true;
  }

  std::shared_ptr<State> _state = std::make_shared<State>();
};

}  // namespace Engine
