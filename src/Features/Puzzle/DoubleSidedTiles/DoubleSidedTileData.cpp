/*
 * Chooses which tiles get a second word, and checks a saved choice against the board. Both paths
 * start from the same list of candidates and strike out a tile's row and category once it is used,
 * so a new choice and a restored one obey the same limits.
 */
#include "Features/Puzzle/DoubleSidedTiles/DoubleSidedTileData.h"

#include <algorithm>

namespace Tilvane {

namespace {

std::vector<const Tile*> FindCandidates(std::span<const Tile> tiles, const GameFieldSettings& size) {
  std::vector<const Tile*> candidates;
  std::map<std::string, int> visibleTiles;
  for (const Tile& tile : tiles) {
    if (tile.coordinates.y >= size.rowCount || tile.isColorCategoryCompleted) continue;
    ++visibleTiles[tile.category];
    if (!tile.isPictureCategoryCompleted) candidates.push_back(&tile);
  }
  // With four columns, a category that has only three unfinished tiles in the visible rows drops
  // out. Tiles of a completed picture category count here although they are no candidates
  // themselves.
  std::erase_if(candidates,
                [&](const Tile* tile) { return visibleTiles[tile->category] < size.columnCount; });
  return candidates;
}

void RemoveRowAndCategory(std::vector<const Tile*>& candidates, const Tile& taken) {
  // The taken tile lives in the caller's span, not in this vector, so the reference stays valid
  // while pointers are erased.
  std::erase_if(candidates, [&](const Tile* other) {
    return other->category == taken.category || other->coordinates.y == taken.coordinates.y;
  });
}

}  // namespace

DoubleSidedTiles SelectRandomTiles(std::span<const Tile> tiles, const GameFieldSettings& size,
                                   const std::vector<std::string>& words, Engine::Random& random) {
  DoubleSidedTiles selected;
  std::vector<const Tile*> candidates = FindCandidates(tiles, size);
  for (const std::string& word : words) {
    if (candidates.empty()) break;
    const Tile& tile = *candidates[random.NextInt(0, static_cast<int>(candidates.size()))];
    selected[tile.word] = {tile.category, word, random.NextInt(0, 2) == 0};
    RemoveRowAndCategory(candidates, tile);
  }
  return selected;
}

bool FitsBoard(const DoubleSidedTiles& saved, std::span<const Tile> tiles, const GameFieldSettings& size) {
  std::vector<const Tile*> candidates = FindCandidates(tiles, size);
  for (const auto& [word, sides] : saved) {
    if (sides.isHinted) continue;
    const auto tile = std::ranges::find(candidates, word, &Tile::word);
    // A second saved tile in the same row or category is no longer among the candidates and fails
    // here.
    if (tile == candidates.end() || (*tile)->category != sides.categoryName) return false;
    RemoveRowAndCategory(candidates, **tile);
  }
  return true;
}

}  // namespace Tilvane
