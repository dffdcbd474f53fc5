/*
 * Reads a base size and base anchors from a template and fits the horizontal anchors to the
 * scene's aspect. The result is computed from the base values, not from the current placement, so
 * applying it again doesn't add up.
 */
#include "Features/Puzzle/GameScreen/AnchorAspectScaler.h"

#include <algorithm>

#include "Engine/Scene/Scene.h"

namespace Tilvane {

void AnchorAspectScaler::ReadTemplate(const Engine::Attributes& attributes) {
  baseWidth = attributes.Number("baseWidth", baseWidth);
  baseHeight = attributes.Number("baseHeight", baseHeight);
  baseAnchorMin = attributes.Pair("baseAnchorMin").value_or(baseAnchorMin);
  baseAnchorMax = attributes.Pair("baseAnchorMax").value_or(baseAnchorMax);
  scalingCoefficient = attributes.Number("scalingCoefficient", scalingCoefficient);
}

void AnchorAspectScaler::Apply() {
  const Engine::Vec2 screen = GetScene().Size();
  const float ratio = (baseWidth / baseHeight) / (screen.x / screen.y);
  // A 1536 by 2048 screen gives a ratio of 0.5625 / 0.75 = 0.75. With coefficient 1, anchors 0 and
  // 1 become 0.125 and 0.875; with 0.5 the factor is 0.875.
  const float factor = 1 + (ratio - 1) * std::clamp(scalingCoefficient, 0.0f, 1.0f);
  const float center = (baseAnchorMin.x + baseAnchorMax.x) / 2;
  const float half = (baseAnchorMax.x - baseAnchorMin.x) * factor / 2;
  Engine::Placement place = Object().Place();
  place.anchorMin = {center - half, baseAnchorMin.y};
  place.anchorMax = {center + half, baseAnchorMax.y};
  Object().SetPlace(place);
}

}  // namespace Tilvane
