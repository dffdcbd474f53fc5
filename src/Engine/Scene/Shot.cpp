/*
 * Renders the current state of a scene in software and saves the pixels as a PNG.
 */
#include "Engine/Scene/Shot.h"

#include <fstream>
#include <stdexcept>

#include "Engine/Draw/SoftScreen.h"
#include "Engine/Scene/Scene.h"

namespace Engine {

void WriteShot(Scene& scene, int width, int height, const std::string& path) {
  DrawList frame;
  // The scale comes from the width alone: 540 pixels for a scene 1080 wide draws at 0.5.
  scene.Draw(frame, static_cast<float>(width) / scene.Size().x);
  SoftScreen screen(width, height);
  screen.Show(frame, scene.Resources().atlas);
  const auto png = EncodePng(screen.Pixels());
  std::ofstream file(path, std::ios::binary);
  file.write(reinterpret_cast<const char*>(png.data()), static_cast<std::streamsize>(png.size()));
  // A failed open or write also leaves the stream failed, so this check covers all three steps.
  if (!file.flush()) throw std::runtime_error("Can't write " + path + ".");
}

}  // namespace Engine
