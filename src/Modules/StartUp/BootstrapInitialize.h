#pragma once

#include "Engine/Async/Task.h"

namespace Velmora {

// What a feature does before the main menu opens. Start-up runs all of them together and waits for the last.
// Their order is undefined. The configuration, the device data, the language and the player record are loaded
// before.
class IBootstrapInitialize {
 public:
  virtual ~IBootstrapInitialize() = default;
  virtual Engine::Task<> Initialize() = 0;
};

}  // namespace Velmora
