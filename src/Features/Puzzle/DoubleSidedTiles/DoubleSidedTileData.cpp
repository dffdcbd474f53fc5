#include "Features/Puzzle/DoubleSidedTiles/DoubleSidedTileData.h"

namespace Tilvane {

DoubleSidedTiles SelectDoubleSidedTiles(std::span<const Tile> tiles, const std::vector<std::string>& words,
                                        Engine::Random& random) {
  DoubleSidedTiles selected;
  std::vector<const Tile*> candidates;
  for (const Tile& tile : tiles) {
    if (!tile.isColorCategoryCompleted) candidates.push_back(&tile);
  }
  for (const std::string& word : words) {
    if (candidates.empty()) break;
    const Tile& tile = *candidates[random.Next(0, static_cast<int>(candidates.size()))];
    selected[tile.word] = {tile.category, word, random.Next(0, 2) == 0};
    std::erase_if(candidates, [&](const Tile* other) {
      return other->category == tile.category || other->coordinates.y == tile.coordinates.y;
    });
  }
  return selected;
}

}  // namespace Tilvane
