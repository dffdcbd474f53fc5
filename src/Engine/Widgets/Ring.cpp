/*
 * Draws an outline along its object's rectangle, as far round as the clamped fill says.
 */
#include "Engine/Widgets/Ring.h"

#include "Engine/Scene/Scene.h"

namespace Engine {

void Ring::SetFill(float fill) { GetScene().Change(_fill, std::clamp(fill, 0.0f, 1.0f)); }

void Ring::Draw(Painter& painter) {
  painter.Arc(Object().LocalRect(), _look.radius, _look.width, _fill, _look.color);
}

}  // namespace Engine
