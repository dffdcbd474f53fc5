/*
 * Turns a board into the data for viewing it later. Map goes through the rows from above, skips
 * empty ones and names and colours each row after one category found in it. MapTile then fills in
 * the word, colours and pictures of a single tile.
 */
#include "Features/Puzzle/Board/CompletedLevel.h"

#include <algorithm>

#include "Features/Puzzle/Board/BoardModel.h"
#include "Features/Puzzle/Board/CategoryName.h"
#include "Features/Puzzle/Board/TilePicture.h"

namespace Tilvane {

namespace {

ViewCompletedLevelTileData MapTile(const BoardModel& board, const Tile& tile,
                                   const ColorCategoryData& rowColors, const Engine::Pictures& pictures) {
  const Record::LevelData& level = board.Level();
  const bool isMerged = tile.isPictureCategoryCompleted;
  // A text level shows no pictures, not even on merged tiles. The lookup below runs only when a
  // picture is wanted, since a miss is logged as an error.
  const bool hasPicture = !level.textLevel && (level.pictureLevel || isMerged);
  const std::string picture = hasPicture ? GetPictureLevelSprite(pictures, tile.word) : "";
  return {.isPictureCategoryTile = isMerged,
          .colors = tile.isExtraCategory ? GetExtraCategoryData() : rowColors,
          .word = isMerged ? board.ShownWord(tile) : tile.word,
          .pictureCategoryIcon = isMerged ? picture : "",
          .pictureSprite = level.pictureLevel ? picture : ""};
}

}  // namespace

ViewCompletedLevelData ViewCompleteLevelDataMapper::Map(const BoardModel& board, LevelType levelType,
                                                        const Engine::Pictures& pictures) {
  const Record::LevelData& level = board.Level();
  ViewCompletedLevelData data{
      levelType, board.IsDefaultSize(), GetShownCategoryName(level, level.extraCategory), {}};
  for (int y = 0; y < board.Size().rowCount; ++y) {
    const std::span<const Tile> tiles = board.TilesOfRow(y);
    if (tiles.empty()) continue;
    // The first tile outside the extra category names the row, even if an extra tile stands before
    // it. Only a row made up entirely of extra tiles takes the extra category's name.
    const auto ordinary = std::ranges::find(tiles, false, &Tile::isExtraCategory);
    const std::string& category = (ordinary == tiles.end() ? tiles.front() : *ordinary).category;
    ViewCompletedLevelCategoryData row{
        GetShownCategoryName(level, category), GetColorCategoryData(level, category), {}};
    for (const Tile& tile : tiles) row.tiles.push_back(MapTile(board, tile, row.colors, pictures));
    data.categories.push_back(std::move(row));
  }
  return data;
}

}  // namespace Tilvane
