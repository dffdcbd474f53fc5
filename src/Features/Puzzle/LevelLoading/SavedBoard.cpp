/*
 * Decides whether a saved board can be played on by comparing it with a fresh layout of the same
 * level. CanBeResumed first rejects by level hash and progress counts, then puts the saved tiles
 * in board order. The later checks all work on that sorted copy: its tiles must account for the
 * whole layout, the hidden ones must keep their order, and the completed rows and merged tiles
 * must add up to the stored count. A failed check ends the comparison, and neither record is
 * changed.
 */
#include "Features/Puzzle/LevelLoading/SavedBoard.h"

#include <algorithm>
#include <optional>
#include <tuple>
#include <vector>

#include "Engine/Text/LetterCase.h"
#include "Features/Puzzle/Board/BoardModel.h"

namespace Tilvane {

using Engine::EqualsIgnoringCase;

namespace {

using Tiles = std::span<const Tile>;

bool IsSameCell(const Tile& first, const Tile& second) {
  return first.word == second.word && first.category == second.category &&
         first.isPictureCategory == second.isPictureCategory &&
         first.isExtraCategory == second.isExtraCategory;
}

// Row by row without a gap; none when a tile lies elsewhere.
std::optional<std::vector<Tile>> InBoardOrder(std::vector<Tile> tiles, int columnCount) {
  std::ranges::sort(tiles, {},
                    [](const Tile& tile) { return std::tuple(tile.coordinates.y, tile.coordinates.x); });
  // With 4 columns, tile 5 must lie at x 1, y 1. A gap or a doubled coordinate shifts the rest and
  // fails here.
  for (int i = 0; i < std::ssize(tiles); ++i) {
    if (tiles[i].coordinates != Coordinates{i % columnCount, i / columnCount}) return {};
  }
  return tiles;
}

// Every tile of the level is there once, or has been merged with a whole row of its category.
bool AreTheLevelsOwn(Tiles tiles, std::vector<Tile> missing, std::span<const TileInfo> pictureCategoryCells,
                     int columnCount) {
  // Each match uses up one laid-out tile, so a tile saved twice needs two in the layout.
  const auto take = [&](const auto& matches) {
    const auto found = std::ranges::find_if(missing, matches);
    if (found == missing.end()) return false;
    missing.erase(found);
    return true;
  };
  // Unmerged tiles claim their exact cells first, because a merged tile takes any picture part of
  // its category.
  for (const Tile& tile : tiles) {
    if (tile.isPictureCategoryCompleted) continue;
    if (!take([&](const Tile& own) { return IsSameCell(own, tile); })) return false;
  }
  for (const Tile& tile : tiles) {
    if (!tile.isPictureCategoryCompleted) continue;
    if (!IsSameCell(tile, GetNewMergedTileInfo(tile.word, pictureCategoryCells))) return false;
    const auto isMerged = [&](const Tile& own) {
      return own.isPictureCategory && EqualsIgnoringCase(own.category, tile.word);
    };
    // A merged tile stands for a full row: with 4 columns it accounts for 4 laid-out tiles.
    for (int i = 0; i < columnCount; ++i) {
      if (!take(isMerged)) return false;
    }
  }
  return missing.empty();
}

// Hidden tiles come up in the order in which they were laid out.
bool AreHiddenInOrder(Tiles tiles, Tiles laidOut, const GameFieldSettings& size) {
  const Tiles hidden = tiles.subspan(std::min<std::size_t>(size.VisibleTileViewCount(), tiles.size()));
  // Compared from the end: with 16 visible tiles, a board of 20 must match the last 4 of a layout
  // of 24.
  return hidden.size() <= laidOut.size() &&
         std::ranges::equal(hidden, laidOut.last(hidden.size()), IsSameCell);
}

// None when a row is marked as completed that is not a whole visible category.
std::optional<int> CountCompletedCategories(Tiles tiles, const GameFieldSettings& size) {
  auto count = static_cast<int>(std::ranges::count_if(tiles, &Tile::isPictureCategoryCompleted));
  for (int y = 0; !tiles.empty(); ++y) {
    const Tiles row = tiles.first(std::min<std::size_t>(size.columnCount, tiles.size()));
    tiles = tiles.subspan(row.size());
    if (std::ranges::none_of(row, &Tile::isColorCategoryCompleted)) continue;
    const auto solved = std::ranges::count_if(row, [&](const Tile& tile) {
      return tile.isColorCategoryCompleted && !tile.isPictureCategory &&
             EqualsIgnoringCase(tile.category, row.front().category);
    });
    // A short last row can't reach columnCount, and a row at rowCount or beyond is still hidden.
    if (y >= size.rowCount || solved != size.columnCount) return {};
    ++count;
  }
  return count;
}

}  // namespace

bool CanBeResumed(const Record::LevelData& saved, const Record::LevelData& laidOut,
                  std::span<const TileInfo> pictureCategoryCells) {
  if (!saved.HasLevelProgress() || saved.levelHash != laidOut.levelHash) return false;
  const int completed = saved.completedCategoryCountWithoutExtra;
  if (saved.completedExtraCategoryCount != 0 || completed >= laidOut.CategoryCountWithExtra()) return false;

  const GameFieldSettings& size = GetGameFieldSettings(laidOut.size);
  const auto tiles = InBoardOrder(saved.tileData, size.columnCount);
  return tiles && AreTheLevelsOwn(*tiles, laidOut.tileData, pictureCategoryCells, size.columnCount) &&
         AreHiddenInOrder(*tiles, laidOut.tileData, size) &&
         CountCompletedCategories(*tiles, size) == completed;
}

}  // namespace Tilvane
