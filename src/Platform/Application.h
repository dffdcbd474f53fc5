#pragma once

#include "Engine/Core/Signal.h"

namespace Velmora {

// The running program, as the system sees it.
class Application {
 public:
  static constexpr const char* ProductName = "Tilvane";

  Application() = default;  // not an aggregate, which the container would fill with services

  // Raise it to quit. The window's owner ends the program after the present frame.
  Engine::Signal<> Quit;
};

}  // namespace Velmora
