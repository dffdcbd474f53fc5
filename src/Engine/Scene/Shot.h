#pragma once

#include <string>

namespace Engine {

class Scene;

// Draws the scene as it is now into a PNG file of that many pixels. Throws when the file can't be written.
void WriteShot(Scene& scene, int width, int height, const std::string& path);

}  // namespace Engine
