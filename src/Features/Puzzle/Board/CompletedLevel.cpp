#include "Features/Puzzle/Board/CompletedLevel.h"

namespace Tilvane {

ViewCompletedLevelData MapCompletedLevel(const BoardModel& board) {
  const Record::LevelData& level = board.Level();
  ViewCompletedLevelData data{level.size, level.extraCategory, {}};
  for (const Tile& tile : board.VisibleTiles()) {
    if (tile.coordinates.x == 0) {
      data.categories.push_back({tile.category, GetColorCategoryData(level, tile.category), {}});
    }
    ViewCompletedLevelCategoryData& row = data.categories.back();
    row.tiles.push_back({tile.word, tile.isExtraCategory ? GetExtraCategoryData() : row.colors,
                         tile.isPictureCategoryCompleted});
  }
  return data;
}

}  // namespace Tilvane
