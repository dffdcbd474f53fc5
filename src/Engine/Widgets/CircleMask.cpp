#include "Engine/Widgets/CircleMask.h"

#include "Engine/Scene/Scene.h"

namespace Engine {

void CircleMask::SetOpen(float part) { GetScene().Change(_open, part); }

void CircleMask::Draw(Painter& painter) {
  const Rect whole = Object().LocalRect();
  painter.Hole(whole, whole.Size().Length() / 2 * _open, _color);
}

}  // namespace Engine
