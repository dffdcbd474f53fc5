/*
 * Draws a plate from back to front: shadow, lip, face, border. Pressing lowers the upper edge of
 * the slab while its lower edge stays, so the lip gets shorter and the face keeps its height.
 * Changes of the look or the pressing also shift the object's content, which keeps the children on
 * the face.
 */
#include "Engine/Widgets/Plate.h"

#include "Engine/Scene/Scene.h"

namespace Engine {

Plate::Look Mix(const Plate::Look& from, const Plate::Look& to, float amount) {
  // The notches aren't mixed, because a negative one means that there is no banner, and values in
  // between would switch the shape midway.
  Plate::Look look = to;  // the shape of its ends
  for (const auto color : {&Plate::Look::top, &Plate::Look::bottom, &Plate::Look::lip, &Plate::Look::border,
                           &Plate::Look::shadow}) {
    look.*color = Mix(from.*color, to.*color, amount);
  }
  for (const auto measure : {&Plate::Look::radius, &Plate::Look::lipHeight, &Plate::Look::borderWidth,
                             &Plate::Look::shadowDrop, &Plate::Look::shadowBlur}) {
    look.*measure = Mix(from.*measure, to.*measure, amount);
  }
  return look;
}

void Plate::SetLook(const Look& look) {
  if (GetScene().Change(_look, look)) ShiftContent();
}

void Plate::SetColor(Color color) {
  Look look = _look;
  look.top = look.bottom = color;
  SetLook(look);
}

void Plate::SetPressed(float part) {
  if (GetScene().Change(_pressed, part)) ShiftContent();
}

// The face ends a lip's height above the lower edge, so its centre is half of that above the
// object's. With a lip of 20, the content moves from -10 at rest to 10 when fully pressed.
void Plate::ShiftContent() { Object().SetContentShift({0, PressedBy() - _look.lipHeight / 2}); }

void Plate::Draw(Painter& painter) {
  Rect slab = Object().LocalRect();
  slab.min.y += PressedBy();
  if (_look.shadow.a > 0) {
    // A pressed slab lies closer to the table.
    const float height = 1 - _pressed / 2;
    painter.Shadow(slab.Moved({0, _look.shadowDrop * height}), _look.radius, _look.shadowBlur * height,
                   _look.shadow);
  }
  // Inset under the border, or the face's edge would show around it.
  const float covered = _look.borderWidth / 2;
  // One notch is enough for a banner; the other side then counts as 0. A banner has neither lip
  // nor gradient, hence the return.
  if (_look.leftNotch >= 0 || _look.rightNotch >= 0) {
    const float height = slab.Size().y;
    const float left = std::max(_look.leftNotch, 0.0f) * height,
                right = std::max(_look.rightNotch, 0.0f) * height;
    painter.Banner(slab.Grown(-covered), left, right, _look.top);
    if (_look.borderWidth > 0) painter.Banner(slab, left, right, _look.border, _look.borderWidth);
    return;
  }
  // The lip has the face's own shape, so that none of it shows around the upper corners.
  const float lip = _look.lipHeight - PressedBy();
  const Rect face{slab.min, slab.max - Vec2{0, lip}};
  if (lip > 0) painter.RoundRect(face.Moved({0, lip}), _look.radius, _look.lip);
  painter.RoundRect(face.Grown(-covered), std::max(_look.radius - covered, 0.0f), _look.top, _look.bottom);
  if (_look.borderWidth > 0)
    painter.RoundRect(face, _look.radius, _look.border, _look.border, _look.borderWidth);
}

}  // namespace Engine
