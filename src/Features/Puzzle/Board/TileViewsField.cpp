/*
 * Draws the empty cells that lie beneath the tiles and converts canvas positions into field
 * positions; nothing is drawn until Initialize has supplied the board's size.
 */
#include "Features/Puzzle/Board/TileViewsField.h"

#include "Engine/Draw/Painter.h"
#include "Engine/Scene/Scene.h"
#include "Features/Puzzle/Board/GameFieldController.h"

namespace Tilvane {

using Engine::Vec2;

void TileViewsField::ReadTemplate(const Engine::Attributes& attributes) {
  _cellColor = attributes.OneColor("cell").value_or(Engine::Color{});
  _cellRadius = attributes.Number("cellRadius");
}

void TileViewsField::Initialize(const GameFieldSettings& board) {
  // Only the address is kept, so the settings must outlive the field.
  _board = &board;
  GetScene().MarkChanged();
}

Vec2 TileViewsField::ToField(Vec2 position) const {
  // Subtracting the minimum moves the origin to the corner: with a minimum of {-100, -200}, local
  // {0, 0} becomes {100, 200}.
  return Object().ToCanvas().Inverted().Apply(position) - Object().LocalRect().min;
}

void TileViewsField::Draw(Engine::Painter& painter) {
  if (!_board) return;
  const Engine::Rect field = Object().LocalRect();
  const GameFieldController cells(field.Size(), *_board);
  const Vec2 half = cells.GetTileSize() * 0.5f;
  for (int y = 0; y < _board->rowCount; ++y) {
    for (int x = 0; x < _board->columnCount; ++x) {
      const Vec2 middle = field.min + cells.GetPositionByCoordinates({x, y});
      painter.RoundRect({middle - half, middle + half}, _cellRadius, _cellColor);
    }
  }
}

}  // namespace Tilvane
