#pragma once

#include <algorithm>
#include <map>
#include <optional>
#include <ranges>
#include <string>
#include <vector>

#include "Features/Puzzle/Board/BoardModel.h"

namespace Tilvane {

// A drag from one place to another, or a tap where they are the same.
struct BoardMove {
  Coordinates from;
  Coordinates to;

  std::vector<BoardEvent> Play(BoardModel& board) const {
    return from == to ? board.Flip(from) : board.Swap(from, to);
  }
};

// The next move of a player who knows the answers; none when the board is solved, or stuck.
inline std::optional<BoardMove> FindMove(const BoardModel& board) {
  const std::span<const Tile> tiles = board.VisibleTiles();
  if (board.IsLevelComplete()) return {};

  if (board.IsExtraCategoryStarted()) {
    for (const Tile& tile : tiles) {
      const Coordinates first{0, tile.coordinates.y};
      if (tile.isExtraCategory && !board.At(first)->isExtraCategory)
        return BoardMove{tile.coordinates, first};
    }
    return {};
  }

  std::map<std::string, std::vector<const Tile*>> categories;
  std::map<int, std::string> settledRows;  // by a tile that can't leave them
  for (const Tile& tile : tiles) {
    if (tile.isColorCategoryCompleted) {
      settledRows[tile.coordinates.y];
      continue;
    }
    categories[tile.category].push_back(&tile);
    if (const DoubleSidedTileData* sides = board.SidesOf(tile)) {
      if (!sides->isCorrectSide) return BoardMove{tile.coordinates, tile.coordinates};
      settledRows[tile.coordinates.y] = tile.category;
    }
  }
  for (const auto& [category, members] : categories) {
    if (std::ssize(members) < board.Size().columnCount) continue;  // some are still hidden
    const auto fit = [&](int y) {
      const auto settled = settledRows.find(y);
      if (settled != settledRows.end()) return settled->second == category ? 100 : -1;
      return static_cast<int>(
          std::ranges::count(members, y, [](const Tile* tile) { return tile->coordinates.y; }));
    };
    const int row = std::ranges::max(std::views::iota(0, board.Size().rowCount), {}, fit);
    const auto stranger = std::ranges::find_if(
        tiles, [&](const Tile& tile) { return tile.coordinates.y == row && tile.category != category; });
    const auto member =
        std::ranges::find_if(members, [&](const Tile* tile) { return tile->coordinates.y != row; });
    if (fit(row) >= 0 && stranger != tiles.end() && member != members.end()) {
      return BoardMove{(*member)->coordinates, stranger->coordinates};
    }
  }
  return {};
}

}  // namespace Tilvane
