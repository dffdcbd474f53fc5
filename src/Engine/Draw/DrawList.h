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

// The quads of one frame, from back to front.
struct DrawList {
  std::vector<Quad> quads;
};

// A render target.
class IScreen {
 public:
  virtual ~IScreen() = default;
  virtual void Show(const DrawList& frame, const Atlas& atlas) = 0;

  // Called when the target's contents were lost; the next frame is drawn in full.
  virtual void Forget() {}
};

}  // namespace Engine
