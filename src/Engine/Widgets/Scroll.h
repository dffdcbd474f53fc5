#pragma once

#include <functional>
#include <optional>

#include "Engine/Scene/Pointer.h"
#include "Engine/Scene/SceneObject.h"

namespace Engine {

// A scroll view of its first child, with inertia and elastic ends. Positions range from 0 (start) to 1 (end).
class Scroll : public Component {
 public:
  explicit Scroll(TouchArea::Drags direction = TouchArea::Drags::Vertical) : _direction(direction) {}

  float Position() const;
  void SetPosition(float position);  // jumps there and stops any glide

  // Raised at most once a frame, after the position has changed.
  Signal<float> Moved;

  Signal<> DragStarted, DragEnded;

  // Maps the position where a glide would end to the one where it should, e.g. a whole page.
  std::function<float(float position)> restAt;

 private:
  void Awake() override;
  void Update() override;
  void Arrange() override;

  SceneObject& Content() const { return *Object().Children().at(0); }
  float Along(Vec2 vector) const { return _direction == TouchArea::Drags::Vertical ? vector.y : vector.x; }
  void Stop();
  void Drag(float by);
  void LetGo();
  void Glide(float seconds);
  void SetGliding(bool isGliding);
  void ShiftContent();

  const TouchArea::Drags _direction;
  TouchArea* _area = nullptr;
  std::vector<Connection> _connections;

  float _end = 0;              // the largest offset
  float _offset = 0;           // of the child, in units
  std::optional<float> _held;  // the position that was set, kept while the child's length changes
  std::optional<float> _rest;  // the offset that a glide has been told to end at
  float _speed = 0;            // units a second
  float _offsetBefore = 0;     // the previous frame's offset
  float _reported = 0;
  bool _isDragged = false;
  bool _isGliding = false;
};

}  // namespace Engine
