#pragma once

#include "Engine/Core/Holds.h"
#include "Engine/Scene/Pointer.h"
#include "Features/Puzzle/Board/TileViewsController.h"

namespace Tilvane {

// The board's touch input: lifts a tile, drags it and reports where it was dropped.
class DragAndDropTileView {
 public:
  DragAndDropTileView(const BoardModel& board, TileViewsField& field, const TileViewsController& tiles,
                      ISfxPlayer& sounds, IHapticsService& haptics);

  Engine::Signal<> OnTileViewBeginDragEvent;
  Engine::Signal<Coordinates, Coordinates> OnTileViewCollectEndDragEvent;  // a tile was put down on another
  Engine::Signal<Coordinates> TileViewEndPointerClickEvent;

  // Returns the lifted tile to its cell, as after an invalid drop.
  void ForceDropDraggingTile();

  // The board ignores touches while any returned handle is kept. A finger that is still down afterwards lifts
  // the tile on which it was put.
  [[nodiscard]] std::shared_ptr<void> Block();
  bool IsInteractable() const { return !_blocks.IsAny(); }

 private:
  struct Finger {
    Engine::Touch touch;
    bool isDragging = false;
  };

  Coordinates PlaceAt(Engine::Vec2 position) const { return _cells.GetCoordinates(_field.ToField(position)); }
  bool HearsFinger() const { return IsInteractable() && _area.IsInteractable(); }
  bool CanMove(Coordinates place) const;
  bool CanTurn(Coordinates place) const;
  void Press(const Engine::Touch& touch);
  void Release();
  void BeginDrag(const Engine::Touch& touch);
  void Drag(const Engine::Touch& touch);
  void EndDrag(const Engine::Touch& touch);
  void SetBelow(std::optional<Coordinates> place);
  Engine::Task<> LiftAfterBlock();

  const BoardModel& _board;
  const TileViewsField& _field;
  Engine::TouchArea& _area;
  const TileViewsController& _tiles;
  ISfxPlayer& _sounds;
  IHapticsService& _haptics;
  const GameFieldController _cells;
  std::optional<Finger> _finger;                         // on the field, also during a block
  std::optional<Coordinates> _touched, _lifted, _below;  // the tiles touched, lifted and hovered over
  Engine::Holds _blocks;
  std::vector<Engine::Connection> _connections;
  Engine::Movement _lifting;
};

}  // namespace Tilvane
