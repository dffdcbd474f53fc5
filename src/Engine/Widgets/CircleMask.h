#pragma once

#include "Engine/Draw/DrawList.h"
#include "Engine/Scene/Component.h"

namespace Engine {

// Nothing below its object is drawn outside the largest circle in the object's rectangle. The edge has steps,
// which a soft ring hides, and takes many draw calls, so it is meant for a short animation.
class CircleMask : public Component {
 public:
  // Cuts the quads from `first` on to the circle within `bounds`, in pixels. The scene calls it.
  static void Cut(DrawList& list, std::size_t first, const Rect& bounds, const Rect& clip);

  // Without a width there is none.
  void SetRing(Color color, float width);
  // The scene calls it after the cut.
  void DrawRing(Painter& painter, DrawList& list) const;

 private:
  void Awake() override;

  Color _ringColor;
  float _ringWidth = 0;
};

}  // namespace Engine
