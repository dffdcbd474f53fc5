#pragma once

#include "Engine/Core/Geometry.h"
#include "Features/Common/Level/GameFieldSettings.h"
#include "Features/Common/Level/Tile.h"

namespace Tilvane {

// The positions of a board's tiles, relative to the field's upper left corner.
class GameFieldController {
 public:
  GameFieldController(Engine::Vec2 fieldSize, const GameFieldSettings& board)
      : _board(board),
        _cell(fieldSize /
              Engine::Vec2{static_cast<float>(board.columnCount), static_cast<float>(board.rowCount)}) {}

  Engine::Vec2 GetTileSize() const {
    return _cell - Engine::Vec2{static_cast<float>(_board.widthBetweenTiles),
                                static_cast<float>(_board.heightBetweenTiles)};
  }

  // The centre of the cell.
  Engine::Vec2 GetPositionByCoordinates(Coordinates place) const {
    return _cell * Engine::Vec2{static_cast<float>(place.x) + 0.5f, static_cast<float>(place.y) + 0.5f};
  }

  // The cell at a point. Gaps count as part of the adjacent cells, so that no touch is lost between tiles.
  Coordinates GetCoordinates(Engine::Vec2 position) const {
    const Engine::Vec2 cells = position / _cell;
    return {static_cast<int>(std::floor(cells.x)), static_cast<int>(std::floor(cells.y))};
  }

 private:
  const GameFieldSettings& _board;
  const Engine::Vec2 _cell;
};

}  // namespace Tilvane
