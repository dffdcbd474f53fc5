#pragma once

#include "Engine/Scene/Component.h"

namespace Engine {

// The outline of a rounded rectangle, or a circle, that fills clockwise from the top.
class Ring : public Component {
 public:
  struct Look {
    Color color;
    float width = 8, radius = 0;
  };
  void SetLook(const Look& look) { _look = look; }

  float Fill() const { return _fill; }
  void SetFill(float fill);  // 0 to 1

 private:
  void Draw(Painter& painter) override;

  Look _look;
  float _fill = 1;
};

}  // namespace Engine
