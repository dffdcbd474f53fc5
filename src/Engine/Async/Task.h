#pragma once

#include <coroutine>
#include <exception>
#include <optional>
#include <utility>

namespace Engine {

// Thrown into a coroutine whose operation was cancelled from outside (a stop token, a disposed service).
class Cancelled : public std::exception {
 public:
  const char* what() const noexcept override { return "The operation was cancelled."; }
};

// A lazy, owned coroutine. It does nothing until it is awaited or started in a TaskScope. Destroying it,
// finished or not, destroys the tasks it awaits and removes its waits from the loop: cancelling is
// destroying.
template <class T = void>
class [[nodiscard]] Task;

namespace Detail {

struct TaskPromiseBase {
  struct Finish {
    bool await_ready() const noexcept { return false; }
    template <class Promise>
    std::coroutine_handle<> await_suspend(std::coroutine_handle<Promise> finished) const noexcept {
      return finished.promise().continuation;
    }
    void await_resume() const noexcept {}
  };

  std::suspend_always initial_suspend() const noexcept { return {}; }
  Finish final_suspend() const noexcept { return {}; }
  void unhandled_exception() noexcept { failure = std::current_exception(); }

  std::coroutine_handle<> continuation = std::noop_coroutine();
  std::exception_ptr failure;
};

template <class T>
struct TaskPromise : TaskPromiseBase {
  Task<T> get_return_object();
  template <class U = T>
  void return_value(U&& value) {
    result.emplace(std::forward<U>(value));
  }
  T TakeResult() {
    if (failure) std::rethrow_exception(failure);
    return std::move(*result);
  }
  std::optional<T> result;
};

template <>
struct TaskPromise<void> : TaskPromiseBase {
  Task<void> get_return_object();
  void return_void() const noexcept {}
  void TakeResult() const {
    if (failure) std::rethrow_exception(failure);
  }
};

}  // namespace Detail

template <class T>
class [[nodiscard]] Task {
 public:
  using promise_type = Detail::TaskPromise<T>;

  Task() = default;
  explicit Task(std::coroutine_handle<promise_type> handle) : _handle(handle) {}
  Task(Task&& other) noexcept : _handle(std::exchange(other._handle, nullptr)) {}
  Task& operator=(Task&& other) noexcept {
    std::swap(_handle, other._handle);
    return *this;
  }
  ~Task() {
    if (_handle) _handle.destroy();
  }

  explicit operator bool() const { return static_cast<bool>(_handle); }

  // The awaiting coroutine owns the task for as long as it waits.
  auto operator co_await() && {
    struct Awaiter {
      bool await_ready() const noexcept { return false; }
      std::coroutine_handle<> await_suspend(std::coroutine_handle<> continuation) const noexcept {
        handle.promise().continuation = continuation;
        return handle;
      }
      T await_resume() const { return handle.promise().TakeResult(); }
      std::coroutine_handle<promise_type> handle;
    };
    return Awaiter{_handle};
  }

 private:
  std::coroutine_handle<promise_type> _handle;
};

template <class T>
Task<T> Detail::TaskPromise<T>::get_return_object() {
  return Task<T>(std::coroutine_handle<TaskPromise>::from_promise(*this));
}

inline Task<void> Detail::TaskPromise<void>::get_return_object() {
  return Task<void>(std::coroutine_handle<TaskPromise>::from_promise(*this));
}

}  // namespace Engine
