#pragma once

#include "App/StartUp/ProcessorSteps.h"
#include "Modules/Di/Factory.h"
#include "Modules/StartUp/BootstrapInitialize.h"

namespace Tilvane {

// Makes every service ready before the first screen. It outlives the initialization state, because late steps
// continue in the background.
class StartUpSequence {
 public:
  struct Phases {
    const Engine::All<Velmora::IPreparationStep>& preparationSteps;
    const Engine::All<Velmora::IBaseInitialize>& baseInitializers;
    const Engine::All<Velmora::IBootstrapInitialize>& bootstrapInitializers;
  };

  StartUpSequence(Phases& phases, Velmora::IFactory& factory, Engine::Loop& loop,
                  BackgroundLoadingProvider& backgroundLoading);

  // Runs the preparation steps, the ordered steps, the base initializers and the bootstrap initializers.
  Engine::Task<> Run();

  StepRunner& Runner() { return _runner; }

 private:
  Phases& _phases;
  StepList _orderedSteps;
  StepRunner _runner;  // last, because its tasks use the steps
};

}  // namespace Tilvane
