#pragma once

#include <coroutine>
#include <exception>
#include <functional>
#include <utility>

#include "Engine/Async/Task.h"

namespace Engine::Detail {

// A coroutine that runs beside the one that made it, and tells when it is over. By then its frame is at rest,
// so the listener may destroy it; what the listener returns is resumed next.
class Branch {
 public:
  using FinishedHandler = std::move_only_function<std::coroutine_handle<>()>;

  struct promise_type {
    struct Finish {
      bool await_ready() const noexcept { return false; }
      std::coroutine_handle<> await_suspend(std::coroutine_handle<promise_type> self) const noexcept {
        FinishedHandler finished = std::move(self.promise().finished);
        return finished();
      }
      void await_resume() const noexcept {}
    };
    Branch get_return_object() { return Branch(std::coroutine_handle<promise_type>::from_promise(*this)); }
    std::suspend_always initial_suspend() const noexcept { return {}; }
    Finish final_suspend() const noexcept { return {}; }
    void return_void() const noexcept {}
    [[noreturn]] void unhandled_exception() const noexcept { std::terminate(); }
    FinishedHandler finished;
  };

  explicit Branch(std::coroutine_handle<promise_type> handle) : _handle(handle) {}
  Branch(Branch&& other) noexcept : _handle(std::exchange(other._handle, nullptr)) {}
  Branch& operator=(Branch&&) = delete;
  ~Branch() {
    if (_handle) _handle.destroy();
  }

  // Runs up to the first wait. The branch may be gone when this returns.
  void Start(FinishedHandler finished) {
    _handle.promise().finished = std::move(finished);
    _handle.resume();
  }

 private:
  std::coroutine_handle<promise_type> _handle;
};

// Does the work and hands its failure, or none, to the listener.
template <class Listener>
Branch Watch(Task<> work, Listener failed) {
  std::exception_ptr failure;
  try {
    co_await std::move(work);
  } catch (...) {
    failure = std::current_exception();
  }
  if (failure) failed(failure);
}

}  // namespace Engine::Detail
