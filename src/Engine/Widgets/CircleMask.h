#pragma once

#include "Engine/Scene/Component.h"

namespace Engine {

// A plain colour over its whole rectangle, but for a round hole in the middle. It closes over one screen and
// opens on the next.
class CircleMask : public Component {
 public:
  void SetColor(Color color) { _color = color; }

  // 0 leaves nothing of what lies below, 1 all of it.
  void SetOpen(float part);

 private:
  void Draw(Painter& painter) override;

  Color _color;
  float _open = 0;
};

}  // namespace Engine
