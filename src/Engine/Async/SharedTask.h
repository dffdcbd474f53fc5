#pragma once

#include <optional>
#include <utility>

#include "Engine/Async/Completion.h"
#include "Engine/Async/TaskScope.h"

namespace Engine {

// Work that runs once for all who ask for it meanwhile. It belongs to this object, not to a caller: a caller
// that is destroyed only stops waiting. Keep it as the last member of its owner.
//   co_await _refresh.StartOrJoin(RefreshToken());
template <class T>
class SharedTask {
 public:
  bool IsRunning() const { return _result.has_value(); }

  // Gives the result, or the failure, of the work that is running. Only if none is, `work` is started.
  Task<T> StartOrJoin(Task<T> work) {
    const bool isFirst = !IsRunning();
    const Completion<T> result = isFirst ? _result.emplace() : *_result;
    if (isFirst) _scope.Start(Run(std::move(work), result));
    co_return co_await result.Wait();
  }

  // Destroys the running work. Those who wait for it get Cancelled.
  void Stop() {
    auto result = std::exchange(_result, std::nullopt);
    _scope.Cancel();
    if (result) result->Cancel();
  }

 private:
  Task<> Run(Task<T> work, Completion<T> result) {
    std::optional<T> value;
    std::exception_ptr failure;
    try {
      value.emplace(co_await std::move(work));
    } catch (...) {
      failure = std::current_exception();
    }
    if (result.IsDone()) co_return;  // the work has called Stop
    _result.reset();                 // first, so that a caller may start the next run at once
    value ? result.Set(std::move(*value)) : result.Fail(failure);
  }

  std::optional<Completion<T>> _result;
  TaskScope _scope;
};

}  // namespace Engine
