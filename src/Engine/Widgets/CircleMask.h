#pragma once

#include "Engine/Scene/Component.h"

namespace Engine {

// A solid cover with a round hole in the middle, for transitions between screens.
class CircleMask : public Component {
 public:
  void SetColor(Color color) { _color = color; }

  // 0 closes the hole, 1 uncovers everything.
  void SetOpen(float part);

 private:
  void Draw(Painter& painter) override;

  Color _color;
  float _open = 0;
};

}  // namespace Engine
