#include <optional>
#include <type_traits>

#include "Engine/Async/Completion.h"

namespace Engine {

template <class Function>
Task<std::invoke_result_t<Function>> Loop::OnWorker(Function function) {
  using Result = std::invoke_result_t<Function>;
  using Kept = std::conditional_t<std::is_void_v<Result>, std::monostate, Result>;
  struct Job {
    explicit Job(Function work) : function(std::move(work)) {}
    Function function;
    std::optional<Kept> result;
    std::exception_ptr failure;
  };
  auto job = std::make_shared<Job>(std::move(function));
  Completion<> finished;
  StartOnWorker(
      [job] {
        try {
          if constexpr (std::is_void_v<Result>) {
            job->function();
          } else {
            job->result.emplace(job->function());
          }
        } catch (...) {
          job->failure = std::current_exception();
        }
      },
      [finished]() mutable { finished.Set(); });
  co_await finished.Wait();
  if (job->failure) std::rethrow_exception(job->failure);
  if constexpr (!std::is_void_v<Result>) co_return std::move(*job->result);
}

}  // namespace Engine
