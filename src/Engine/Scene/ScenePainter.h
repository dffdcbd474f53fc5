#pragma once

#include "Engine/Draw/Painter.h"

namespace Engine {

// The painter that a scene passes down its tree. Components see only the Painter; masks also need the list.
struct ScenePainter : Painter {
  ScenePainter(DrawResources& resources, DrawList& frame, float pixelScale, Rect clip)
      : Painter(resources, frame, pixelScale, clip), list(frame) {}

  DrawList& list;
};

}  // namespace Engine
