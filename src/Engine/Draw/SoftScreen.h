#pragma once

#include <optional>

#include "Engine/Draw/DrawList.h"

namespace Engine {

// A software renderer: for desktops without a GPU, for tests and for screenshots. It redraws only the region
// that differs from the previous frame.
class SoftScreen : public IScreen {
 public:
  // Rows of pixels as in a Bitmap, which may belong to a window.
  struct Target {
    int width, height;
    std::uint32_t* pixels;
    int rowLength;

    std::uint32_t* Row(int y) const { return pixels + static_cast<std::ptrdiff_t>(y) * rowLength; }
    bool operator==(const Target&) const = default;
  };

  explicit SoftScreen(const Target& target) : _target(target) {}
  SoftScreen(int width, int height)
      : _pixels(width, height), _target{width, height, _pixels.pixels.data(), width} {}
  SoftScreen(const SoftScreen&) = delete;

  void Show(const DrawList& frame, const Atlas& atlas) override;

  const Bitmap& Pixels() const { return _pixels; }  // empty when they belong to another

  // The region that the last Show redrew, in whole pixels.
  const Rect& Changed() const { return _changed; }

 private:
  Bitmap _pixels;
  Target _target;
  Rect _changed;
  std::vector<Quad> _shown;
  std::optional<std::uint32_t> _generation;
};

}  // namespace Engine
