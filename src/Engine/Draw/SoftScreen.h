#pragma once

#include "Engine/Draw/DrawList.h"

namespace Engine {

// A software renderer: for desktops without a GPU, for tests and for screenshots. It redraws only the region
// that differs from the previous frame.
class SoftScreen : public IScreen {
 public:
  SoftScreen(int width, int height) : _pixels(width, height, 0xFF000000) {}

  void Show(const DrawList& frame, const Atlas& atlas) override;

  const Bitmap& Pixels() const { return _pixels; }

  // The region that the last Show redrew, in whole pixels.
  const Rect& Changed() const { return _changed; }

 private:
  Bitmap _pixels;
  Rect _changed;
  std::vector<Quad> _shown;
  std::uint32_t _generation = 0;
};

}  // namespace Engine
