#pragma once

#include <string_view>

#include "Engine/Core/Geometry.h"
#include "Engine/Core/Signal.h"

namespace Engine {

// The input devices as they report, for developer tools: whatever lies under the pointer, and also while
// input is blocked. Positions are in canvas units. The game itself uses touch areas.
struct RawInput {
  static RawInput& Get() {
    static RawInput input;
    return input;
  }

  Signal<Vec2> Pressed;
  Signal<Vec2> Moved;  // a mouse also moves while it is not pressed
  Signal<> Released;
  Signal<std::string_view> KeyPressed;  // "F9"
};

}  // namespace Engine
