/*
 * Turns the touch area's signals into lifting, dragging and dropping of tiles. Three optional
 * places carry the state between events: the tile touched by a press, the one lifted by a drag and
 * the one hovered over. The board decides what may move, and a drop on another tile is only
 * reported, for the event's listener to carry out. The finger is recorded apart from these places,
 * so that a lift can be made up for after a block.
 */
#include "Features/Puzzle/Board/DragAndDropTileView.h"

#include "Engine/Scene/Scene.h"

namespace Tilvane {

using Engine::Touch;
using Engine::Vec2;

DragAndDropTileView::DragAndDropTileView(const BoardModel& board, TileViewsField& field,
                                         const TileViewsController& tiles, ISfxPlayer& sounds,
                                         IHapticsService& haptics)
    : _board(board),
      _field(field),
      _area(*field.Object().Find<Engine::TouchArea>()),
      _tiles(tiles),
      _sounds(sounds),
      _haptics(haptics),
      _cells(field.Object().Size(), board.Size()) {
  _area.takesDrags = Engine::TouchArea::Drags::All;
  _connections.push_back(_area.Pressed.Subscribe([this](const Touch& touch) {
    // Recorded before Press checks for a block, as LiftAfterBlock needs it once the block ends.
    _finger = {touch};
    Press(touch);
  }));
  _connections.push_back(_area.Released.Subscribe([this](const Touch&) {
    _finger.reset();
    Release();
  }));
  _connections.push_back(_area.Clicked.Subscribe([this](const Touch& touch) {
    if (HearsFinger()) TileViewEndPointerClickEvent(PlaceAt(touch.position));
  }));
  _connections.push_back(_area.DragStarted.Subscribe([this](const Touch& touch) {
    _finger = {touch, true};
    BeginDrag(touch);
  }));
  _connections.push_back(_area.Dragged.Subscribe([this](const Touch& touch) {
    _finger = {touch, true};
    Drag(touch);
  }));
  _connections.push_back(_area.DragEnded.Subscribe([this](const Touch& touch) {
    _finger.reset();
    EndDrag(touch);
  }));
}

std::shared_ptr<void> DragAndDropTileView::Block() {
  ForceDropDraggingTile();
  // The hold must exist before the wait starts, or IsInteractable could already be true and the
  // finger would lift the tile again.
  auto block = _blocks.Take();
  _lifting.Start(LiftAfterBlock());
  return block;
}

Engine::Task<> DragAndDropTileView::LiftAfterBlock() {
  co_await _field.GetScene().GetLoop().Until([this] { return IsInteractable(); });
  if (!_finger) co_return;
  const Finger finger = *_finger;
  finger.isDragging ? BeginDrag(finger.touch) : Press(finger.touch);
}

bool DragAndDropTileView::CanMove(Coordinates place) const {
  const Tile* tile = _board.At(place);
  return tile && _board.CanMove(*tile) && HearsFinger();
}

bool DragAndDropTileView::CanTurn(Coordinates place) const {
  const Tile* tile = _board.At(place);
  return tile && _board.SidesOf(*tile) && HearsFinger();
}

// A press lifts the tile at once, before it is known whether it is a drag or a tap.
void DragAndDropTileView::Press(const Touch& touch) {
  const Coordinates place = PlaceAt(touch.position);
  if (!CanMove(place) && !CanTurn(place)) return;
  _touched = place;
  _tiles.At(place)->Touch();
}

void DragAndDropTileView::Release() {
  // The exchange clears the place, so a second call does nothing.
  if (const auto place = std::exchange(_touched, {})) _tiles.At(*place)->PutDown();
}

void DragAndDropTileView::BeginDrag(const Touch& touch) {
  const Coordinates place = PlaceAt(touch.start);
  if (CanTurn(place)) _tiles.At(place)->Refuse();
  if (!CanMove(place)) return;
  _lifted = place;
  _tiles.At(place)->PickUp(touch.position);
  _sounds.Play(SfxPresetId::TilePickUp);
  _haptics.Play(HapticsType::Selection);
  // Needs _lifted to be set. The finger may have moved on from touch.start, so this finds the tile
  // below it before the event goes out.
  Drag(touch);
  OnTileViewBeginDragEvent();
}

void DragAndDropTileView::Drag(const Touch& touch) {
  if (!_lifted) return;
  TileView& tile = *_tiles.At(*_lifted);
  Vec2 finger = _field.ToField(touch.position);
  // This also fixes the row of the cell looked up below, so only tiles of the same row can be
  // hovered over.
  if (_board.IsExtraCategoryStarted()) finger.y = tile.StartPosition().y;  // it stays in its row
  tile.Follow(finger);
  const Coordinates place = _cells.GetCoordinates(finger);
  SetBelow(place != *_lifted && CanMove(place) ? std::optional(place) : std::nullopt);
}

void DragAndDropTileView::SetBelow(std::optional<Coordinates> place) {
  // Drag comes here at every movement; without this check the hover animation would restart each
  // time.
  if (_below == place) return;
  if (_below) _tiles.At(*_below)->EnableCheckMouseOver(false);
  if (place) _tiles.At(*place)->EnableCheckMouseOver(true);
  _below = place;
}

void DragAndDropTileView::EndDrag(const Touch& touch) {
  // Nothing is lifted when BeginDrag turned the tile down or a block has dropped it meanwhile.
  if (!_lifted) return;
  _sounds.Play(SfxPresetId::TileDrop);
  // A hint that was tapped before may have completed the tile's row meanwhile.
  if (touch.isLost || !_below || !CanMove(*_lifted) || !CanMove(*_below)) return ForceDropDraggingTile();
  // The target is copied first because SetBelow clears _below. Both places are cleared before the
  // event, so its listener finds no lifted tile here.
  const Coordinates lifted = *std::exchange(_lifted, {}), below = *_below;
  SetBelow({});
  OnTileViewCollectEndDragEvent(lifted, below);
}

void DragAndDropTileView::ForceDropDraggingTile() {
  Release();
  SetBelow({});
  if (const auto place = std::exchange(_lifted, {})) _tiles.At(*place)->PutDown();
}

}  // namespace Tilvane
