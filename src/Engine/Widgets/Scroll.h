#pragma once

#include <functional>
#include <optional>

#include "Engine/Scene/Pointer.h"
#include "Engine/Scene/SceneObject.h"

namespace Engine {

// A window on its first child, which may be longer. It follows the finger, glides on and comes back softly
// from beyond an end. Positions go from 0, the beginning, to 1, the end.
class Scroll : public Component {
 public:
  explicit Scroll(TouchArea::Drags direction = TouchArea::Drags::Vertical) : _direction(direction) {}

  float Position() const;
  void SetPosition(float position);  // at once, whatever moved it before

  // Once in a frame, when all that moves it has done so.
  Signal<float> Moved;

  Signal<> DragStarted, DragEnded;

  // Where it comes to rest instead of the given position: at whole pages, for one.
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

  float _end = 0;              // how much longer the child is
  float _offset = 0;           // of the child, in units
  std::optional<float> _held;  // the position that was set, kept while the child's length changes
  std::optional<float> _rest;  // the offset that a glide has been told to end at
  float _speed = 0;            // units a second
  float _offsetBefore = 0;     // in the last frame
  float _reported = 0;
  bool _isDragged = false;
  bool _isGliding = false;
};

}  // namespace Engine
