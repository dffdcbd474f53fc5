#pragma once

#include <string>
#include <vector>

#include "Features/Puzzle/Board/BoardModel.h"
#include "Features/Puzzle/Board/CategoryColors.h"

// A solved board, for the player to look at again when the level is gone.
namespace Tilvane {

struct ViewCompletedLevelTileData {
  std::string word;  // or the name of its picture
  ColorCategoryData colors;
  bool isPictureCategoryTile;  // shows the picture of the category that it was merged from
};

struct ViewCompletedLevelCategoryData {
  std::string name;
  ColorCategoryData colors;
  std::vector<ViewCompletedLevelTileData> tiles;
};

struct ViewCompletedLevelData {
  std::string size;
  std::string extraCategoryName;
  std::vector<ViewCompletedLevelCategoryData> categories;  // the rows from above
};

ViewCompletedLevelData MapCompletedLevel(const BoardModel& board);

}  // namespace Tilvane
