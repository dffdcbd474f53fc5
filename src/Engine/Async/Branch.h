#pragma once

#include <coroutine>
#include <exception>
#include <functional>
#include <utility>

#include "Engine/Async/Task.h"

namespace Engine::Detail {

class Branch;

// The promise of a branch. Every coroutine is resumed through the branch it belongs to, so a branch knows
// whether any of its code is on the call stack.
class BranchState {
 public:
  // The branch whose code runs now; null outside of all branches.
  static BranchState* Current();

  // Resumes a coroutine of this branch, unless the branch or one above it is stopped.
  void Resume(std::coroutine_handle<> coroutine);

  Branch get_return_object();
  std::suspend_always initial_suspend() const noexcept { return {}; }
  std::suspend_always final_suspend() const noexcept { return {}; }
  void return_void() const noexcept {}
  [[noreturn]] void unhandled_exception() const noexcept { std::terminate(); }

 private:
  friend class Branch;

  std::coroutine_handle<BranchState> Frame() {
    return std::coroutine_handle<BranchState>::from_promise(*this);
  }
  void Leave();

  BranchState* _parent = nullptr;  // the branch whose frame owns this one
  std::function<void(bool)> _suspended;
  int _activeCalls = 0;  // calls of Resume on the stack, for this branch and those below it
  bool _isStopped = false;
  bool _isOwned = true;
};

// A coroutine that runs beside the one that made it. If it is destroyed while it runs, its frame stays until
// it next suspends.
class Branch {
 public:
  using promise_type = BranchState;

  explicit Branch(BranchState& state) : _state(&state) {}
  Branch(Branch&& other) noexcept : _state(std::exchange(other._state, nullptr)) {}
  Branch& operator=(Branch&&) = delete;
  ~Branch();

  // Runs up to the first wait. The callback is called whenever the branch has suspended or finished, and may
  // destroy it. A parent counts as running while this branch runs, so its locals stay valid.
  void Start(BranchState* parent, std::function<void(bool isDone)> suspended);

  // The branch is never resumed again.
  void Stop() { _state->_isStopped = true; }

  bool IsRunning() const { return _state->_activeCalls > 0; }

 private:
  BranchState* _state;
};

// Does the work and hands its failure, if there is one, to the listener.
Branch Watch(Task<> work, std::function<void(const std::exception_ptr&)> failed);

}  // namespace Engine::Detail
