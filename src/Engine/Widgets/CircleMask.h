#pragma once

#include "Engine/Draw/DrawList.h"
#include "Engine/Scene/Component.h"

namespace Engine {

// Nothing below its object is drawn outside the largest circle in the object's rectangle. The edge has steps,
// which a soft ring hides, and takes many draw calls, so it is meant for a short animation.
class CircleMask : public Component {
 public:
  // Without a width there is none.
  void SetRing(Color color, float width);

  // Both are for the scene. The first cuts the quads from `first` on to the circle.
  void Cut(const Painter& painter, DrawList& list, std::size_t first) const;
  void DrawRing(Painter& painter, DrawList& list) const;

 private:
  void Awake() override;
  float Radius() const;

  Color _ringColor;
  float _ringWidth = 0;
};

}  // namespace Engine
