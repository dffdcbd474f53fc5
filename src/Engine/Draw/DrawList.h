#pragma once

#include <vector>

#include "Engine/Draw/Atlas.h"

namespace Engine {

// One parallelogram of the picture. A source without an area is one texel, stretched.
struct Quad {
  Affine place;  // the unit square in pixels of the target
  Rect source;   // in pixels of the page
  Color top, bottom;
  Rect clip;  // whole pixels of the target
  std::uint16_t page = 0;

  friend bool operator==(const Quad&, const Quad&) = default;
};

// What one frame shows, from back to front.
struct DrawList {
  std::vector<Quad> quads;
};

// Puts a frame on some screen.
class IScreen {
 public:
  virtual ~IScreen() = default;
  virtual void Show(const DrawList& frame, const Atlas& atlas) = 0;

  // What it showed has been lost; the next frame is drawn whole.
  virtual void Forget() {}
};

}  // namespace Engine
