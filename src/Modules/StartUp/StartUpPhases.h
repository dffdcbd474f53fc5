#pragma once

#include "Engine/Async/Task.h"

// The phases of the start-up that come before IBootstrapInitialize, in their order.
namespace Velmora {

// All registered steps run together, before anything is loaded.
class IPreparationStep {
 public:
  virtual ~IPreparationStep() = default;
  virtual Engine::Task<> Initialize() = 0;
};

// A row of the application's ordered list.
class IInitialSequenceStep {
 public:
  virtual ~IInitialSequenceStep() = default;
  virtual Engine::Task<> Initialize() = 0;
};

// All registered initializers run together, after the ordered list.
class IBaseInitialize {
 public:
  virtual ~IBaseInitialize() = default;
  virtual Engine::Task<> Initialize() = 0;
};

}  // namespace Velmora
