/*
 * Answers what can be seen and touched by walking the scene tree. Candidates are gathered from
 * drawn objects only, then tested against the clipping ancestors and the root's rectangle. Touch
 * questions look up the areas at the object's middle and compare the front one with the object.
 */
#include "Support/Sight.h"

#include "Engine/Scene/Scene.h"
#include "Engine/Scene/SystemOverlay.h"
#include "Engine/Widgets/Button.h"

namespace Sight {

using Engine::SceneObject;

namespace {

bool IsDrawn(const SceneObject& object) {
  const Engine::Vec2 scale = object.Place().scale;
  return object.IsActiveInTree() && object.GetGroup().alpha > 0 && scale.x != 0 && scale.y != 0;
}

bool IsInView(const SceneObject& object) {
  Engine::Rect rect = object.CanvasRect();
  // The root limits the view even if it doesn't clip. The final test relies on separate rectangles
  // leaving min above max: 0..10 and 20..30 meet as 20..10.
  for (const SceneObject* above = object.Parent(); above; above = above->Parent()) {
    if (above->Clips() || !above->Parent()) rect = Intersect(rect, above->CanvasRect());
  }
  // Not IsEmpty: a container may have no size of its own.
  return rect.min.x <= rect.max.x && rect.min.y <= rect.max.y;
}

bool IsWithin(const SceneObject& inner, const SceneObject& outer) {
  return &inner == &outer || (inner.Parent() && IsWithin(*inner.Parent(), outer));
}

Engine::TouchArea* AreaAtMiddleOf(const SceneObject& object) {
  const auto areas = object.GetScene().Pointer().AreasAt(object.CanvasRect().Center());
  return areas.empty() ? nullptr : areas.front();
}

std::vector<SceneObject*> DrawnBelow(const SceneObject& object) {
  std::vector<SceneObject*> found;
  const auto addChildren = [&](const SceneObject& parent) {
    for (const auto& child : parent.Children()) {
      if (IsDrawn(*child)) found.push_back(child.get());
    }
  };
  addChildren(object);
  // Goes level by level with an index, because addChildren appends to the vector and would
  // invalidate iterators. Children of an undrawn object are not reached.
  for (std::size_t i = 0; i < found.size(); ++i) addChildren(*found[i]);
  return found;
}

}  // namespace

std::vector<SceneObject*> VisibleBelow(const SceneObject& object) {
  std::vector<SceneObject*> found = DrawnBelow(object);
  // Filtered only after the walk, so a child in view is found even when its parent lies outside.
  std::erase_if(found, [](const SceneObject* drawn) { return !IsInView(*drawn); });
  return found;
}

// Each part of the path matches at any depth below the previous one: "Popup/Close" also finds a
// Close inside a panel of Popup. Here every named object on the way must be in view itself.
std::vector<SceneObject*> VisibleBelow(const SceneObject& object, std::string_view path) {
  const std::size_t slash = path.find('/');
  std::vector<SceneObject*> found;
  for (SceneObject* drawn : DrawnBelow(object)) {
    if (drawn->Name() != path.substr(0, slash) || !IsInView(*drawn)) continue;
    if (slash == path.npos) {
      found.push_back(drawn);
    } else {
      for (SceneObject* below : VisibleBelow(*drawn, path.substr(slash + 1))) found.push_back(below);
    }
  }
  return found;
}

SceneObject* CoverOf(const SceneObject& object) {
  const Engine::TouchArea* area = AreaAtMiddleOf(object);
  // An area on a child or an ancestor is no cover, nor is having no area at all.
  if (!area || IsWithin(area->Object(), object) || IsWithin(object, area->Object())) return nullptr;
  return &area->Object();
}

bool IsPressable(const SceneObject& object) {
  const auto* button = object.Find<Engine::Button>();
  if (!button || !button->IsInteractable()) return false;
  // While the pointer is blocked, only buttons inside a system overlay can count.
  if (object.GetScene().Pointer().IsBlocked() && !object.FindInParents<Engine::SystemOverlay>()) return false;
  const Engine::TouchArea* area = AreaAtMiddleOf(object);
  // Stricter than CoverOf: the area must sit on this very object, so one on a child makes the
  // answer false.
  return area && &area->Object() == &object && area->IsInteractable();
}

}  // namespace Sight
