#pragma once

#include <memory>
#include <vector>

#include "App/StartUp/StepRunner.h"
#include "Modules/StartUp/StartUpPhases.h"

// The steps that run other steps.
namespace Tilvane {

using Velmora::IInitialSequenceStep;
using StepList = std::vector<std::shared_ptr<IInitialSequenceStep>>;

Engine::Task<> RunInOrder(const StepList& steps);

// Runs one step through the StepRunner.
class GuardedStep : public IInitialSequenceStep {
 public:
  GuardedStep(StepRunner& runner, std::unique_ptr<IInitialSequenceStep> step, double limit)
      : _runner(runner), _step(std::move(step)), _limit(limit) {}

  Engine::Task<> Initialize() override;

 private:
  StepRunner& _runner;
  std::unique_ptr<IInitialSequenceStep> _step;
  double _limit;
};

// Starts its steps in their order and waits for all of them.
class ParallelProcessorStep : public IInitialSequenceStep {
 public:
  explicit ParallelProcessorStep(StepList steps) : _steps(std::move(steps)) {}

  Engine::Task<> Initialize() override;

 private:
  StepList _steps;
};

// Tells whether the start-up has stopped waiting for the background steps, and how long it may still wait for
// others.
class BackgroundLoadingProvider {
 public:
  static constexpr double SyncWaitingTime = 5;

  explicit BackgroundLoadingProvider(Engine::Loop& loop) : _clock(loop.GameTime()) {}

  // Ends when the start has been held up for SyncWaitingTime in all. The time of the background steps counts.
  Engine::Task<> RestOfWaitingTime() const;
  void CountWaitingTime(double seconds) { _waitedSeconds += seconds; }

  bool IsBackgroundLoading() const { return _isBackgroundLoading; }
  void SwitchStateToBackground();

  Engine::Signal<> StateSwitchedToBackground;

 private:
  Engine::Clock& _clock;
  double _waitedSeconds = 0;
  bool _isBackgroundLoading = false;
};

// Runs its steps one after another. After the provider's waiting time the start-up continues while they still
// run.
class BackgroundProcessorStep : public IInitialSequenceStep {
 public:
  BackgroundProcessorStep(Engine::Loop& loop, BackgroundLoadingProvider& provider, StepList steps)
      : _loop(loop), _provider(provider), _steps(std::move(steps)) {}

  Engine::Task<> Initialize() override;

 private:
  Engine::Loop& _loop;
  BackgroundLoadingProvider& _provider;
  StepList _steps;
  Engine::TaskScope _work;
};

}  // namespace Tilvane
