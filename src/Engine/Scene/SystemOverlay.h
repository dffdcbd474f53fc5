#pragma once

#include "Engine/Scene/Component.h"

namespace Engine {

// Marks an object that stands for something of the system, such as a full-screen ad. It receives touches even
// while the game's input is blocked.
class SystemOverlay : public Component {};

}  // namespace Engine
