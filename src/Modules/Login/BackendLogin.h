#pragma once

#include "Engine/Async/Task.h"
#include "Engine/Core/Signal.h"

namespace Velmora {

class IBackendLogin {
 public:
  virtual ~IBackendLogin() = default;

  // Logs the device in. False when that has failed.
  virtual Engine::Task<bool> Initialize() = 0;

  virtual bool IsLoggedIn() const = 0;

  // Raised after every successful login.
  Engine::Signal<> Authorized;
};

}  // namespace Velmora
