#pragma once

#include "Engine/Async/Task.h"

namespace Engine {

// Receives the application's focus and pause events. Before a pause or exit the returned task is awaited,
// with a time limit.
class ILifecycle {
 public:
  virtual ~ILifecycle() = default;
  virtual Task<> OnFocus(bool isFocused) = 0;
  virtual Task<> OnPause(bool isPaused) = 0;
};

}  // namespace Engine
