/*
 * Draws a picture in its object's rectangle, centred at its own proportions or stretched, and cut
 * off at the fill. Drawing also records the last address that succeeded, which is the fallback
 * while a new one can't be drawn.
 */
#include "Engine/Widgets/Image.h"

#include "Engine/Scene/Scene.h"

namespace Engine {

void Image::SetAddress(std::string address) { GetScene().Change(_address, std::move(address)); }

void Image::SetTint(Color tint) { GetScene().Change(_tint, tint); }

void Image::SetFill(float amount) { GetScene().Change(_fill, std::clamp(amount, 0.0f, 1.0f)); }

void Image::Draw(Painter& painter) {
  if (_address.empty()) return;
  Pictures& pictures = painter.Resources().pictures;
  Rect rect = Object().LocalRect();
  if (!_isStretched) {
    const float aspect = pictures.AspectOf(_address);
    const Vec2 room = rect.Size();
    // In a room of 200 by 100, a square picture is limited by the height and becomes 100 by 100.
    const Vec2 size =
        room.x > room.y * aspect ? Vec2{room.y * aspect, room.y} : Vec2{room.x, room.x / aspect};
    rect = {rect.Center() - size * 0.5f, rect.Center() + size * 0.5f};
  }
  const Rect part{{0, 0}, {_fill, 1}};
  if (painter.Picture(_address, rect, _tint, part)) {
    _drawnAddress = _address;
  } else if (pictures.IsOnScreen(_drawnAddress)) {
    painter.Picture(_drawnAddress, rect, _tint, part);
  }
}

}  // namespace Engine
