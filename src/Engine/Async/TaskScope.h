#pragma once

#include <list>

#include "Engine/Async/Branch.h"
#include "Engine/Async/Task.h"

namespace Engine {

// The only way to start work without waiting for it. Whoever starts work has a scope as its last member; the
// work ends with its owner, and a failure in it is written to the console.
class TaskScope {
 public:
  TaskScope() = default;
  TaskScope(const TaskScope&) = delete;
  TaskScope& operator=(const TaskScope&) = delete;
  ~TaskScope() { Cancel(); }

  // Runs the work up to its first wait before it returns.
  void Start(Task<> work);

  // Destroys all unfinished work. A task that causes this call itself goes on until it next suspends.
  void Cancel();

  bool IsIdle() const { return _running.empty(); }

 private:
  std::list<Detail::Branch> _running;
};

}  // namespace Engine
