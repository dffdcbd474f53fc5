#pragma once

#include "Engine/Draw/DrawList.h"
#include "Engine/Scene/Component.h"

namespace Engine {

// Nothing below its object is drawn outside the largest circle in the object's rectangle. The edge is not
// smoothed and takes many draw calls, so it is meant for a short animation.
class CircleMask : public Component {
 public:
  // Cuts the quads from `first` on to the circle within `bounds`, in pixels. The scene calls it.
  static void Cut(DrawList& list, std::size_t first, const Rect& bounds, const Rect& clip);

 private:
  void Awake() override;
};

}  // namespace Engine
