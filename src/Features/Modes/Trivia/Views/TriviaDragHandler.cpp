/*
 * Follows one drag from press to end. Press opens it, Drag passes positions on, and End closes it;
 * _isDragged makes stray or repeated touch events harmless to that order.
 */
#include "Features/Modes/Trivia/Views/TriviaDragHandler.h"

#include "Engine/Scene/SceneObject.h"

namespace Tilvane::Trivia {

using Engine::Touch;

TriviaDragHandler::TriviaDragHandler(Engine::TouchArea& area) : _area(area) {
  area.takesDrags = Engine::TouchArea::Drags::All;
  _connections.push_back(area.Pressed.Subscribe([this](const Touch& touch) { Press(touch); }));
  _connections.push_back(area.DragStarted.Subscribe([this](const Touch& touch) { Drag(touch); }));
  _connections.push_back(area.Dragged.Subscribe([this](const Touch& touch) { Drag(touch); }));
  _connections.push_back(area.DragEnded.Subscribe([this](const Touch& touch) { End(touch); }));
  _connections.push_back(area.Released.Subscribe([this](const Touch& touch) {
    // Also raised when a moving finger turns the press into a drag.
    if (touch.moved == Engine::Vec2{}) End(touch);
  }));
}

void TriviaDragHandler::SetAvailableForDrag(bool isAvailable) {
  _isAvailableForDrag = isAvailable;
  if (!isAvailable) _isDragged = false;
}

void TriviaDragHandler::Press(const Touch& touch) {
  if (!_isAvailableForDrag || _isDragged || !_area.IsInteractable()) return;
  _isDragged = true;
  // A tile at (100, 50) grabbed at (110, 55) gives (-10, -5); with the finger at (210, 155) the
  // tile is then reported at (200, 150).
  _offset = _area.Object().CanvasPosition() - touch.position;
  OnBeginDrag();
}

void TriviaDragHandler::Drag(const Touch& touch) {
  if (_isDragged) OnDragged(touch.position + _offset);
}

void TriviaDragHandler::End(const Touch& touch) {
  // Clears the flag before the signal, so listeners already see the drag as over.
  if (!std::exchange(_isDragged, false)) return;
  OnEndDrag(touch.isLost ? std::nullopt : std::optional(touch.position + _offset));
}

}  // namespace Tilvane::Trivia
