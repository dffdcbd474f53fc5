#pragma once

#include "Engine/Scene/Component.h"

namespace Engine {

// A rounded rectangle or pennant, flat or as a slab with a lip below its face. A slab's children are centred
// on its face and move with it.
class Plate : public Component {
 public:
  struct Look {
    Color top{1, 1, 1, 1}, bottom{1, 1, 1, 1};  // the face's vertical gradient
    float radius = 0;
    Color lip{0, 0, 0, 0};
    float lipHeight = 0;  // taken from the height of the face
    Color border{0, 0, 0, 0};
    float borderWidth = 0;
    Color shadow{0, 0, 0, 0};
    float shadowDrop = 0, shadowBlur = 0;
    float leftNotch = -1, rightNotch = -1;  // 0 or more makes it a banner; in parts of the height

    friend bool operator==(const Look&, const Look&) = default;
    friend Look Mix(const Look& from, const Look& to, float amount);
  };

  Look GetLook() const { return _look; }
  void SetLook(const Look& look);
  void SetColor(Color color);

  // Moves the face towards the end of the lip: 1 is all the way down.
  void SetPressed(float part);

 private:
  float PressedBy() const { return _pressed * _look.lipHeight; }
  void ShiftContent();
  void Draw(Painter& painter) override;

  Look _look;
  float _pressed = 0;
};

}  // namespace Engine
