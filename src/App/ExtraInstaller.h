#pragma once

#include <functional>

namespace Engine {
class ContainerBuilder;
}

namespace Tilvane {

// Runs after the game's own installers. The developer build and tests add and replace services with it.
using ExtraInstaller = std::function<void(Engine::ContainerBuilder&)>;

}  // namespace Tilvane
