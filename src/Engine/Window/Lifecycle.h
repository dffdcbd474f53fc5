#pragma once

#include <functional>
#include <vector>

#include "Engine/Async/Task.h"
#include "Engine/Core/Signal.h"

namespace Engine {

// What the device tells the application about its own life.
struct Lifecycle {
  Signal<bool> Focused;  // false when it loses the focus
  Signal<bool> Paused;   // true when it goes into the background, where it may be killed at any moment

  // Awaited before the process ends, all together and for two seconds at the most.
  std::vector<std::function<Task<>()>> BeforeQuit;
};

}  // namespace Engine
