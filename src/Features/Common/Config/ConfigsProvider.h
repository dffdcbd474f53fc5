#pragma once

#include "Engine/Core/Signal.h"
#include "Features/Common/Config/RemoteConfigs.h"

namespace Tilvane {

// The one configuration of the run. It never moves, and always says what counts now: ask it again instead of
// keeping a copy.
class IConfigsProvider {
 public:
  virtual ~IConfigsProvider() = default;

  virtual const Config::RemoteData& GetConfig() const = 0;

  // Raised when it may say something new.
  Engine::Signal<> ContentUpdated;
};

}  // namespace Tilvane
