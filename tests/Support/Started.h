#pragma once

#include <optional>
#include <string>

#include "Engine/Async/TaskScope.h"

// Runs a task beside the test and keeps its outcome. Destroying it cancels the task.
//   Started call(service.Request(request));  loop.Advance(1);  EXPECT_EQ(call->errorType, ...);
template <class T>
class Started {
 public:
  explicit Started(Engine::Task<T> task) { _scope.Start(Keep(std::move(task))); }

  bool IsDone() const { return _scope.IsIdle(); }
  const std::string& Failure() const { return _failure; }  // what the task has thrown

  // These throw while there is no result.
  const T& operator*() const { return _result.value(); }
  const T* operator->() const { return &**this; }

 private:
  Engine::Task<> Keep(Engine::Task<T> task) {
    try {
      _result.emplace(co_await std::move(task));
    } catch (const std::exception& error) {
      _failure = error.what();
    }
  }

  std::optional<T> _result;
  std::string _failure;
  Engine::TaskScope _scope;
};
