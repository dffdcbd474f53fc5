#pragma once

#include "Engine/Core/Geometry.h"

namespace Engine {

// Fits the canvas, at least 1080 x 1920 units, to a size in pixels. Other aspect ratios make the canvas wider
// or taller.
struct CanvasFit {
  CanvasFit(int width, int height) {
    const Vec2 pixels{static_cast<float>(width), static_cast<float>(height)};
    pixelScale = std::min(pixels.x / 1080, pixels.y / 1920);
    size = pixels * (1 / pixelScale);
  }
  float pixelScale;  // pixels to a unit
  Vec2 size;         // in units
};

}  // namespace Engine
