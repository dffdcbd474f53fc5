/*
 * Runs lists of start-up steps in order, side by side or partly in the background. Guarded steps
 * go through the StepRunner, while a background row sets one waiting time for its whole list. The
 * provider adds up the seconds spent waiting, so that a later step can use what is left.
 */
#include "App/StartUp/ProcessorSteps.h"

#include "Engine/Async/Combine.h"
#include "Engine/Core/TypeName.h"
#include "Features/Common/Logging/Logger.h"

namespace Tilvane {

Engine::Task<> RunInOrder(const StepList& steps) {
  // The list is held by reference, so it must outlive the task.
  for (const auto& step : steps) co_await step->Initialize();
}

Engine::Task<> GuardedStep::Initialize() {
  // Through a reference, typeid gives the concrete class, which the log then names.
  IInitialSequenceStep& step = *_step;
  return _runner.Run(Engine::NameOf(std::type_index(typeid(step))), step.Initialize(), _limit);
}

Engine::Task<> ParallelProcessorStep::Initialize() {
  std::vector<Engine::Task<>> tasks;
  for (const auto& step : _steps) tasks.push_back(step->Initialize());
  return Engine::AllOf(std::move(tasks));
}

Engine::Task<> BackgroundLoadingProvider::RestOfWaitingTime() const {
  // After 3 seconds of waiting 2 are left; after 5 or more this ends at once.
  const double rest = SyncWaitingTime - _waitedSeconds;
  if (rest > 0) co_await _clock.Delay(rest);
}

void BackgroundLoadingProvider::SwitchStateToBackground() {
  _isBackgroundLoading = true;
  StateSwitchedToBackground();
}

Engine::Task<> BackgroundProcessorStep::Initialize() {
  Velmora::ILogger& logger = Logger();
  Engine::Clock& clock = _loop.GameTime();
  const double start = clock.Now();
  const bool isCompleted =
      co_await WaitAtMost(clock, BackgroundLoadingProvider::SyncWaitingTime, _work, RunInOrder(_steps));
  _provider.CountWaitingTime(clock.Now() - start);
  if (isCompleted) {
    logger.Information("All background steps completed before waiting time.");
    co_return;
  }
  logger.Information(
      "Waiting time for background steps finished. Some steps are still running in the background.");
  _provider.SwitchStateToBackground();
}

}  // namespace Tilvane
