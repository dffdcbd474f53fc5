#include "Engine/Async/Combine.h"

#include <algorithm>

#include "Engine/Async/Branch.h"
#include "Engine/Async/Completion.h"

namespace Engine {

namespace {

// Runs the tasks as branches until the given number of them have ended. Returns the index of the last of
// those.
Task<std::size_t> Join(std::vector<Task<>> tasks, std::size_t missing) {
  std::size_t last = 0;
  std::exception_ptr failure;
  WaitList caller;
  std::vector<Detail::Branch> branches;
  const auto keepFailure = [&](const std::exception_ptr& thrown) {
    if (!failure) failure = thrown;
  };
  const auto onSuspended = [&](std::size_t index, bool isDone) {
    if (isDone && missing > 0) {
      last = index;
      --missing;
    }
    if (missing > 0) return;
    std::ranges::for_each(branches, &Detail::Branch::Stop);
    // A branch that is still on the stack may use the caller's locals.
    if (std::ranges::none_of(branches, &Detail::Branch::IsRunning)) caller.ResumeAll();
  };
  branches.reserve(tasks.size());
  for (std::size_t i = 0; i < tasks.size() && missing > 0; ++i) {
    branches.push_back(Detail::Watch(std::move(tasks[i]), keepFailure));
    branches.back().Start(Detail::BranchState::Current(),
                          [&onSuspended, i](bool isDone) { onSuspended(i, isDone); });
  }
  if (missing > 0) co_await caller.Wait();
  if (failure) std::rethrow_exception(failure);
  co_return last;
}

}  // namespace

Task<> AllOf(std::vector<Task<>> tasks) {
  const std::size_t count = tasks.size();
  co_await Join(std::move(tasks), count);
}

Task<std::size_t> AnyOf(std::vector<Task<>> tasks) { return Join(std::move(tasks), 1); }

Task<> Stopped(std::stop_token token) {
  Completion<> stopped;
  std::stop_callback callback(token, [&] { stopped.Set(); });
  co_await stopped.Wait();
}

}  // namespace Engine
