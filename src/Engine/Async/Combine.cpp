#include "Engine/Async/Combine.h"

#include "Engine/Async/Branch.h"
#include "Engine/Async/Completion.h"

namespace Engine {

namespace {

// What the branches of one AllOf or AnyOf share. The coroutine that made it sleeps in Wait until Wake.
class Join {
 public:
  std::exception_ptr failure;

  void KeepFailure(std::exception_ptr thrown) {
    if (!failure) failure = std::move(thrown);
  }

  std::coroutine_handle<> Wake() {
    _isOver = true;
    return _sleeper;
  }

  auto Wait() {
    struct Awaiter {
      bool await_ready() const { return join._isOver; }
      void await_suspend(std::coroutine_handle<> sleeper) { join._sleeper = sleeper; }
      void await_resume() const {}
      Join& join;
    };
    return Awaiter{*this};
  }

 private:
  bool _isOver = false;
  std::coroutine_handle<> _sleeper = std::noop_coroutine();
};

}  // namespace

Task<> AllOf(std::vector<Task<>> tasks) {
  if (tasks.empty()) co_return;
  Join join;
  std::size_t left = tasks.size();
  std::vector<Detail::Branch> branches;
  branches.reserve(tasks.size());
  for (Task<>& task : tasks) {
    branches.push_back(
        Detail::Watch(std::move(task), [&](std::exception_ptr thrown) { join.KeepFailure(thrown); }));
    branches.back().Start(
        [&]() -> std::coroutine_handle<> { return --left == 0 ? join.Wake() : std::noop_coroutine(); });
  }
  co_await join.Wait();
  if (join.failure) std::rethrow_exception(join.failure);
}

Task<std::size_t> AnyOf(std::vector<Task<>> tasks) {
  Join join;
  std::optional<std::size_t> winner;
  std::vector<Detail::Branch> branches;
  branches.reserve(tasks.size());
  for (std::size_t i = 0; i < tasks.size() && !winner; ++i) {
    branches.push_back(
        Detail::Watch(std::move(tasks[i]), [&](std::exception_ptr thrown) { join.KeepFailure(thrown); }));
    branches.back().Start([&, i]() -> std::coroutine_handle<> {
      if (winner) return std::noop_coroutine();
      winner = i;
      return join.Wake();
    });
  }
  co_await join.Wait();
  if (join.failure) std::rethrow_exception(join.failure);
  co_return *winner;
}

Task<> Stopped(std::stop_token token) {
  Completion<> stopped;
  std::stop_callback callback(token, [&] { stopped.Set(); });
  co_await stopped.Wait();
}

}  // namespace Engine
