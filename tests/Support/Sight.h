#pragma once

#include <string_view>
#include <vector>

namespace Engine {
class SceneObject;
}

// What a player can see and reach in a scene.
namespace Sight {

// Everything visible below the object, the least deeply nested first.
std::vector<Engine::SceneObject*> VisibleBelow(const Engine::SceneObject& object);

// Those of them with this name or path.
std::vector<Engine::SceneObject*> VisibleBelow(const Engine::SceneObject& object, std::string_view path);

// The unrelated object that would take a touch in the middle of this one, or null.
Engine::SceneObject* CoverOf(const Engine::SceneObject& object);

// An enabled button that a touch in its middle would press.
bool IsPressable(const Engine::SceneObject& object);

}  // namespace Sight
