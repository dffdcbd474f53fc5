#include "App/StartUp/ProcessorSteps.h"

#include "Engine/Async/Combine.h"
#include "Engine/Core/TypeName.h"
#include "Modules/Logging/GlobalLogger.h"

namespace Tilvane {

Engine::Task<> RunInOrder(const StepList& steps) {
  for (const auto& step : steps) co_await step->Initialize();
}

Engine::Task<> GuardedStep::Initialize() {
  IInitialSequenceStep& step = *_step;
  return _runner.Run(Engine::NameOf(std::type_index(typeid(step))), step.Initialize(), _limit);
}

Engine::Task<> ParallelProcessorStep::Initialize() {
  std::vector<Engine::Task<>> tasks;
  for (const auto& step : _steps) tasks.push_back(step->Initialize());
  return Engine::AllOf(std::move(tasks));
}

void BackgroundLoadingProvider::SwitchStateToBackground() {
  _isBackgroundLoading = true;
  StateSwitchedToBackground();
}

Engine::Task<> BackgroundProcessorStep::Initialize() {
  Velmora::ILogger& logger = Velmora::LogWrapperManager::GetLogger();
  if (co_await WaitAtMost(_loop.GameTime(), SyncWaitingTime, _work, RunInOrder(_steps))) {
    logger.Information("All background steps completed before waiting time.");
    co_return;
  }
  logger.Information(
      "Waiting time for background steps finished. Some steps are still running in the background.");
  _provider.SwitchStateToBackground();
}

}  // namespace Tilvane
