#include "Engine/Widgets/Plate.h"

#include "Engine/Scene/Scene.h"

namespace Engine {

void Plate::SetLook(const Look& look) {
  if (_look == look) return;
  _look = look;
  Refresh();
}

void Plate::SetColor(Color color) {
  Look look = _look;
  look.top = look.bottom = color;
  SetLook(look);
}

void Plate::SetPressed(float part) {
  if (_pressed == part) return;
  _pressed = part;
  Refresh();
}

void Plate::Refresh() {
  Object().SetContentShift({0, PressedBy() - _look.lipHeight / 2});
  GetScene().MarkChanged();
}

void Plate::Draw(Painter& painter) {
  const Rect whole = Object().LocalRect();
  if (_look.shadow.a > 0) {
    // A pressed slab lies closer to the table.
    const float height = 1 - _pressed / 2;
    painter.Shadow(whole.Moved({0, _look.shadowDrop * height}), _look.radius, _look.shadowBlur * height,
                   _look.shadow);
  }
  if (_look.leftNotch >= 0 || _look.rightNotch >= 0) {
    const float height = whole.Size().y;
    const float left = std::max(_look.leftNotch, 0.0f) * height,
                right = std::max(_look.rightNotch, 0.0f) * height;
    painter.Banner(whole, left, right, _look.top);
    if (_look.borderWidth > 0) painter.Banner(whole, left, right, _look.border, _look.borderWidth);
    return;
  }
  Rect face = whole;
  face.min.y += PressedBy();
  if (_look.lipHeight > 0) painter.RoundRect(face, _look.radius, _look.lip);
  face.max.y -= _look.lipHeight - PressedBy();
  painter.RoundRect(face, _look.radius, _look.top, _look.bottom);
  if (_look.borderWidth > 0)
    painter.RoundRect(face, _look.radius, _look.border, _look.border, _look.borderWidth);
}

}  // namespace Engine
