/*
 * Turns the positions of a single touch into signals on touch areas. Press picks the topmost area
 * under the point, Move turns the press into a drag once the touch has travelled far enough, and
 * End, shared by Release and Lose, closes whichever of the two is still open. Areas are remembered
 * through weak references to their objects and looked up again before later signals, because a
 * handler may destroy them.
 */
#include "Engine/Scene/Pointer.h"

#include "Engine/Scene/RawInput.h"
#include "Engine/Scene/Scene.h"
#include "Engine/Scene/SystemOverlay.h"

namespace Engine {

namespace {

TouchArea* AreaOf(const std::weak_ptr<SceneObject>& object) {
  const auto alive = object.lock();
  return alive ? alive->Find<TouchArea>() : nullptr;
}

// The topmost first: children are above their parent, later siblings above earlier ones.
void CollectAreas(const SceneObject& object, Vec2 position, std::vector<TouchArea*>& areas) {
  if (!object.IsActiveInTree() || !object.GetGroup().catchesTouches) return;
  const Vec2 local = object.ToCanvas().Inverted().Apply(position);
  const Rect rect = object.LocalRect();
  if (object.Clips() && !rect.Contains(local)) return;
  for (auto child = object.Children().rbegin(); child != object.Children().rend(); ++child) {
    CollectAreas(**child, position, areas);
  }
  // Added after the children, so that the front of the list is the topmost area.
  if (auto* area = object.Find<TouchArea>(); area && rect.Grown(area->reach).Contains(local))
    areas.push_back(area);
}

}  // namespace

bool TouchArea::IsInteractable() const {
  for (const SceneObject* object = &Object(); object; object = object->Parent()) {
    if (!object->GetGroup().isInteractable) return false;
  }
  return true;
}

// The hold is taken before the touch is lost, so a press made by a handler of that loss is already
// blocked.
Pointer::Block::Block(Pointer& pointer) : _count(pointer._blocks.Take()) { pointer.Lose(); }

std::vector<TouchArea*> Pointer::AreasAt(Vec2 position) const {
  std::vector<TouchArea*> areas;
  CollectAreas(_scene.Root(), position, areas);
  return areas;
}

void Pointer::Press(Vec2 position) {
  RawInput::Get().Pressed(position);
  if (_isDown) return;
  const std::vector<TouchArea*> areas = AreasAt(position);
  const bool isOnOverlay = !areas.empty() && areas.front()->Object().FindInParents<SystemOverlay>();
  if (IsBlocked() && !isOnOverlay) return;
  _isDown = true;
  _touch = {.position = position, .start = position};
  if (areas.empty()) return;
  _pressed = areas.front()->Object().Weak();
  areas.front()->Pressed(_touch);
}

void Pointer::Move(Vec2 position) {
  RawInput::Get().Moved(position);
  if (!_isDown) return;
  _touch.moved = position - _touch.position;
  _touch.position = position;
  if (TouchArea* dragged = AreaOf(_dragged)) {
    dragged->Dragged(_touch);
  } else if (AreaOf(_pressed) && (_touch.position - _touch.start).Length() >= DragThreshold) {
    StartDrag();
  }
}

void Pointer::StartDrag() {
  // The direction comes from the whole way since the press, and a tie counts as vertical: (10, 10)
  // is about 14.1 long, enough to start, and goes to a vertical area. If no area takes it, the
  // press stays and the next Move tries again.
  const Vec2 way = _touch.position - _touch.start;
  const auto direction =
      std::abs(way.x) > std::abs(way.y) ? TouchArea::Drags::Horizontal : TouchArea::Drags::Vertical;
  TouchArea* pressed = AreaOf(_pressed);
  for (const SceneObject* object = &pressed->Object(); object; object = object->Parent()) {
    TouchArea* area = object->Find<TouchArea>();
    const bool takesIt = area && (area->takesDrags == TouchArea::Drags::All || area->takesDrags == direction);
    if (!takesIt || !area->IsInteractable()) continue;
    _dragged = area->Object().Weak();
    // Cleared before the signal, so that End sends neither a second Released nor a click.
    _pressed.reset();
    pressed->Released(_touch);
    if (TouchArea* dragged = AreaOf(_dragged)) dragged->DragStarted(_touch);
    return;
  }
}

void Pointer::End(bool isLifted) {
  if (isLifted) RawInput::Get().Released();
  if (!std::exchange(_isDown, false)) return;
  _touch.moved = {};
  _touch.isLost = !isLifted;
  // Emptied before any signal, so that a touch started by a handler is not wiped here.
  const auto draggedObject = std::exchange(_dragged, {});
  const auto pressedObject = std::exchange(_pressed, {});
  if (TouchArea* dragged = AreaOf(draggedObject)) dragged->DragEnded(_touch);
  if (TouchArea* pressed = AreaOf(pressedObject)) {
    const std::vector<TouchArea*> areas = AreasAt(_touch.position);
    // Decided before Released, whose handlers may move or hide the area.
    const bool isClick = isLifted && !areas.empty() && areas.front() == pressed && pressed->IsInteractable();
    pressed->Released(_touch);
    if (TouchArea* still = AreaOf(pressedObject); still && isClick) still->Clicked(_touch);
  }
}

}  // namespace Engine
