#pragma once

#include <concepts>
#include <cstddef>
#include <optional>
#include <stop_token>
#include <vector>

#include "Engine/Async/Task.h"

namespace Engine {

// Runs the tasks concurrently and ends when all have ended; then rethrows the first failure.
Task<> AllOf(std::vector<Task<>> tasks);

// Ends with the first to end, tells which it was, and destroys the others. If one task completes another, the
// caller goes on once both have suspended or ended.
Task<std::size_t> AnyOf(std::vector<Task<>> tasks);

// Ends when the token is stopped.
Task<> Stopped(std::stop_token token);

namespace Detail {
template <class... Tasks>
std::vector<Task<>> ListOf(Tasks&&... tasks) {
  std::vector<Task<>> list;
  list.reserve(sizeof...(tasks));
  (list.push_back(std::move(tasks)), ...);
  return list;
}
}  // namespace Detail

template <std::same_as<Task<>>... Tasks>
Task<> AllOf(Task<> first, Tasks... others) {
  return AllOf(Detail::ListOf(std::move(first), std::move(others)...));
}

template <std::same_as<Task<>>... Tasks>
Task<std::size_t> AnyOf(Task<> first, Tasks... others) {
  return AnyOf(Detail::ListOf(std::move(first), std::move(others)...));
}

// For an operation that can be cancelled while its caller continues: throws Cancelled when the token is
// stopped first. Everywhere else, cancel by destroying the task.
template <class T>
Task<T> WithStop(std::stop_token token, Task<T> task) {
  if (token.stop_requested()) throw Cancelled();
  if constexpr (std::is_void_v<T>) {
    if (co_await AnyOf(std::move(task), Stopped(token)) == 1) throw Cancelled();
  } else {
    std::optional<T> result;
    auto keep = [](Task<T> work, std::optional<T>& kept) -> Task<> {
      kept.emplace(co_await std::move(work));
    };
    if (co_await AnyOf(keep(std::move(task), result), Stopped(token)) == 1) throw Cancelled();
    co_return std::move(*result);
  }
}

}  // namespace Engine
