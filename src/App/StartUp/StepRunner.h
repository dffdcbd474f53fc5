#pragma once

#include <limits>
#include <string>

#include "Engine/Async/TaskScope.h"
#include "Engine/Loop/Loop.h"

namespace Tilvane {

// Runs start-up steps so that none of them can stop the start.
class StepRunner {
 public:
  // Seconds. The default is longer than the five seconds that steps allow the network.
  static constexpr double DefaultLimit = 8;
  static constexpr double NoLimit = std::numeric_limits<double>::infinity();

  explicit StepRunner(Engine::Loop& loop) : _loop(loop) {}

  // Ends when the step has ended or the limit has passed; a late step continues in the background. Failures
  // and late steps are logged.
  Engine::Task<> Run(std::string name, Engine::Task<> step, double limit = DefaultLimit);

  // Raised with the name and the task of each step before it starts. Tests replace the task.
  Engine::Signal<const std::string&, Engine::Task<>&> Starting;

 private:
  Engine::Loop& _loop;
  Engine::TaskScope _work;
};

// Starts the task in the scope and waits for it for at most `seconds`. Returns whether it ended in time.
Engine::Task<bool> WaitAtMost(Engine::Clock& clock, double seconds, Engine::TaskScope& scope,
                              Engine::Task<> task);

}  // namespace Tilvane
