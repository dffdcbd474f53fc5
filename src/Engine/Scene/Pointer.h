#pragma once

#include <memory>

#include "Engine/Core/Holds.h"
#include "Engine/Core/Signal.h"
#include "Engine/Scene/Component.h"

namespace Engine {

// The state of the single touch, in canvas units.
struct Touch {
  Vec2 position, start;
  Vec2 moved;           // since the last event
  bool isLost = false;  // it ended without the finger being lifted
};

// Makes an object's rectangle receive touches. Of overlapping areas the topmost receives them.
class TouchArea : public Component {
 public:
  Signal<const Touch&> Pressed;
  Signal<const Touch&> Released;  // always follows Pressed, also when the touch is lost or becomes a drag
  Signal<const Touch&> Clicked;   // pressed and released on the area without a drag in between

  // A drag goes to the touched area or its nearest ancestor that accepts the drag's direction.
  enum class Drags { None, Horizontal, Vertical, All };
  Drags takesDrags = Drags::None;
  Signal<const Touch&> DragStarted;
  Signal<const Touch&> Dragged;
  Signal<const Touch&> DragEnded;

  // How far the sensitive area reaches beyond the rectangle.
  float reach = 0;

  // False when the object or an ancestor is not interactable.
  bool IsInteractable() const;
};

// Tracks the touch and dispatches it to touch areas.
class Pointer {
 public:
  explicit Pointer(Scene& scene) : _scene(scene) {}

  void Press(Vec2 position);
  void Move(Vec2 position);
  void Release() { End(true); }
  // Ends the touch without a click, e.g. when the window loses the focus.
  void Lose() { End(false); }

  // While any block exists, presses are ignored. Creating one ends a running drag.
  class [[nodiscard]] Block {
   public:
    Block() = default;
    explicit Block(Pointer& pointer);
    explicit operator bool() const { return static_cast<bool>(_count); }

   private:
    std::shared_ptr<void> _count;
  };
  Block BlockInput() { return Block(*this); }
  bool IsBlocked() const { return _blocks.IsAny(); }

  // Every area under a point, the topmost first.
  std::vector<TouchArea*> AreasAt(Vec2 position) const;

 private:
  static constexpr float DragThreshold = 14;

  void End(bool isLifted);
  void StartDrag();

  Scene& _scene;
  Holds _blocks;
  bool _isDown = false;
  Touch _touch;
  std::weak_ptr<SceneObject> _pressed, _dragged;
};

}  // namespace Engine
