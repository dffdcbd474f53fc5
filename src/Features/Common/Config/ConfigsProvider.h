#pragma once

#include "Engine/Core/Signal.h"
#include "Features/Common/Config/RemoteConfigs.h"
#include "Modules/RemoteSegmentation/ConfigUpdateResult.h"

namespace Tilvane {

using Velmora::ConfigUpdateResult;

// The current configuration. Its address is stable but its values can change: read them when needed instead
// of keeping a copy.
class IConfigsProvider {
 public:
  virtual ~IConfigsProvider() = default;

  virtual const Config::RemoteData& GetConfig() const = 0;

  // Raised after initialisation and after every update, whether or not the backend has answered.
  Engine::Signal<> ContentUpdated;

  // Raised after every fetch, also one in the background. On success the new document is already applied.
  Engine::Signal<ConfigUpdateResult> ConfigUpdated;
};

}  // namespace Tilvane
