#pragma once

#include <optional>
#include <vector>

#include "Engine/Scene/Pointer.h"

namespace Tilvane::Trivia {

// Turns the touches on a tile into a drag. It begins on touch-down, and the point that was grabbed stays
// under the finger. Positions are the tile's centre on the canvas.
class TriviaDragHandler {
 public:
  Engine::Signal<> OnBeginDrag;
  Engine::Signal<Engine::Vec2> OnDragged;
  Engine::Signal<std::optional<Engine::Vec2>> OnEndDrag;  // no position when the touch was lost

  explicit TriviaDragHandler(Engine::TouchArea& area);

  bool IsDragged() const { return _isDragged; }
  bool IsAvailableForDrag() const { return _isAvailableForDrag; }
  void SetAvailableForDrag(bool isAvailable);  // false also ends a running drag, without an event

 private:
  void Press(const Engine::Touch& touch);
  void Drag(const Engine::Touch& touch);
  void End(const Engine::Touch& touch);

  Engine::TouchArea& _area;
  Engine::Vec2 _offset;  // from the finger to the tile
  bool _isDragged = false;
  bool _isAvailableForDrag = false;
  std::vector<Engine::Connection> _connections;
};

}  // namespace Tilvane::Trivia
