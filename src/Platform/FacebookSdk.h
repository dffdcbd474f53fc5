#pragma once

#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "Engine/Async/Task.h"

namespace Velmora {

// Facebook's app events.
class FacebookSdk {
 public:
  using Params = std::vector<std::pair<std::string, std::string>>;

  virtual ~FacebookSdk() = default;

  // Ends when the SDK has finished, whether it has succeeded or not.
  virtual Engine::Task<> Init() = 0;
  virtual bool IsInitialized() const = 0;

  virtual void ActivateApp() = 0;
  virtual void LogAppEvent(const std::string& name, std::optional<float> valueToSum,
                           const Params& params) = 0;
};

}  // namespace Velmora
