/*
 * Turns a level description into a fresh record: it applies the attempt's order, lists the
 * categories by first appearance and gives each tile its coordinates.
 */
#include "Features/Puzzle/LevelLoading/LevelLayout.h"

#include <algorithm>
#include <map>

#include "Features/Common/Level/GameFieldSettings.h"

namespace Tilvane {

Record::LevelData LayOut(LevelInfo& level, int attempt) {
  Record::LevelData data(level);
  data.levelAttempt = attempt;
  // Comes before the cells are read below, as it sets their order.
  data.levelSeedNum = level.ApplySequence(attempt);
  for (const TileInfo& cell : level.cells) {
    if (std::ranges::count(data.allCategories, cell.category) == 0)
      data.allCategories.push_back(cell.category);
  }

  // A tile order lists each row from right to left.
  const GameFieldSettings& size = GetGameFieldSettings(level.size);
  const std::vector<TileInfo>& cells = level.sortedSimpleCells;
  std::map<std::string, int> visibleTiles;
  for (int first = 0; first < std::ssize(cells); first += size.columnCount) {
    // A short last row is allowed: with 4 columns and 10 cells, the last row runs from 8 to 9.
    const int last = std::min<int>(first + size.columnCount, cells.size()) - 1;
    for (int x = 0; x <= last - first; ++x) {
      Tile& tile = data.tileData.emplace_back(cells[last - x]);
      tile.coordinates = {x, first / size.columnCount};
      // Rows below the visible ones get tiles but don't count. With 4 columns, a category's fourth
      // visible tile raises the number.
      if (tile.coordinates.y < size.rowCount && ++visibleTiles[tile.category] >= size.columnCount) {
        ++data.categoriesAvailableInitially;
      }
    }
  }
  return data;
}

}  // namespace Tilvane
