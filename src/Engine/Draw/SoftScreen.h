#pragma once

#include "Engine/Draw/DrawList.h"

namespace Engine {

// Draws without a graphics chip: for desktops that have none, for tests and for pictures in files. Of each
// frame only the region that differs from the last one is drawn.
class SoftScreen : public IScreen {
 public:
  SoftScreen(int width, int height) : _pixels(width, height, 0xFF000000) {}

  void Show(const DrawList& frame, const Atlas& atlas) override;

  const Bitmap& Pixels() const { return _pixels; }

  // What the last Show has changed, in whole pixels.
  const Rect& Changed() const { return _changed; }

 private:
  Bitmap _pixels;
  Rect _changed;
  std::vector<Quad> _shown;
  std::uint32_t _generation = 0;
};

}  // namespace Engine
