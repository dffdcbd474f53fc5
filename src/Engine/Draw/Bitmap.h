#pragma once

#include <cstddef>
#include <cstdint>
#include <span>
#include <vector>

#include "Engine/Core/Geometry.h"

namespace Engine {

// Pixels in memory: 0xAARRGGBB with premultiplied alpha.
struct Bitmap {
  Bitmap() = default;
  Bitmap(int width_, int height_, std::uint32_t fill = 0)
      : width(width_),
        height(height_),
        pixels(static_cast<std::size_t>(width_) * static_cast<std::size_t>(height_), fill) {}

  std::uint32_t* Row(int y) {
    return pixels.data() + static_cast<std::size_t>(y) * static_cast<std::size_t>(width);
  }
  const std::uint32_t* Row(int y) const {
    return pixels.data() + static_cast<std::size_t>(y) * static_cast<std::size_t>(width);
  }

  int width = 0, height = 0;
  std::vector<std::uint32_t> pixels;
};

// Returns an empty bitmap when the data is not a PNG.
Bitmap DecodePng(std::span<const std::byte> data);

// Width and height as the header states them, without decoding; zero when the data is too short.
Vec2 SizeOfPng(std::span<const std::byte> data);

// For pictures without transparency.
std::vector<std::byte> EncodePng(const Bitmap& bitmap);

// Scales with a box filter, which avoids aliasing when a picture shrinks.
Bitmap Resized(const Bitmap& source, int width, int height);

}  // namespace Engine
