/*
 * Waits for a task for a limited time without stopping it. The task runs in a scope and sets a
 * completion at its end, and the caller waits for that completion or for the clock, whichever
 * comes first. StepRunner puts LogFailure around each step, so a step that fails counts as ended
 * and not as late.
 */
#include "App/StartUp/StepRunner.h"

#include "Engine/Async/Combine.h"
#include "Engine/Async/Completion.h"
#include "Engine/Core/Console.h"

namespace Tilvane {

using Engine::Task;

namespace {

Task<> LogFailure(std::string name, Task<> step) {
  try {
    co_await std::move(step);
  } catch (...) {
    Engine::Console::WriteException("The start-up step " + name + " has failed", std::current_exception());
  }
}

Task<> RunAndReport(Task<> task, Engine::Completion<> done) {
  co_await std::move(task);
  done.Set();
}

Task<> WaitFor(Engine::Completion<> done) { co_await done.Wait(); }
Task<> Delay(Engine::Clock& clock, double seconds) { co_await clock.Delay(seconds); }

}  // namespace

Task<bool> WaitAtMost(Engine::Clock& clock, double seconds, Engine::TaskScope& scope, Task<> task) {
  const Engine::Completion<> done;
  scope.Start(RunAndReport(std::move(task), done));
  // AnyOf gives the index of the task that ended first, so 0 means that the work beat the delay.
  co_return done.IsDone() || co_await Engine::AnyOf(WaitFor(done), Delay(clock, seconds)) == 0;
}

Task<> StepRunner::Run(std::string name, Task<> step, double limit) {
  Starting(name, step);
  if (co_await WaitAtMost(_loop.GameTime(), limit, _work, LogFailure(name, std::move(step)))) co_return;
  Engine::Console::Write(Engine::ConsoleLevel::Error,
                         "The start-up step " + name + " is late; the start continues without it.");
}

}  // namespace Tilvane
