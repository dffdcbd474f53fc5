#include "Engine/Async/TaskScope.h"

#include "Engine/Core/Console.h"

namespace Engine {

namespace {

void ReportFailure(const std::exception_ptr& failure) {
  try {
    std::rethrow_exception(failure);
  } catch (const Cancelled&) {
    return;  // cancellation is not an error
  } catch (...) {
    Console::WriteException("Work that nobody waits for has failed", std::current_exception());
  }
}

}  // namespace

void TaskScope::Start(Task<> work) {
  _running.push_back(Detail::Watch(std::move(work), ReportFailure));
  auto self = std::prev(_running.end());
  self->Start(nullptr, [this, self](bool isDone) {
    if (isDone) _running.erase(self);
  });
}

void TaskScope::Cancel() {
  // Unlinked before it is destroyed, because a guard's destructor may inspect this scope.
  while (!_running.empty()) {
    std::list<Detail::Branch> ending;
    ending.splice(ending.begin(), _running, _running.begin());
  }
}

}  // namespace Engine
