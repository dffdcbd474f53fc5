#pragma once

#include "Engine/Async/Task.h"

namespace Engine {

// Hears what the device does with the application. What it waits for before a pause or the end is waited for,
// but not for long.
class ILifecycle {
 public:
  virtual ~ILifecycle() = default;
  virtual Task<> OnFocus(bool isFocused) = 0;
  virtual Task<> OnPause(bool isPaused) = 0;
};

}  // namespace Engine
