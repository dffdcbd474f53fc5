#pragma once

#include <span>
#include <string>
#include <vector>

#include "Features/Common/Level/Tile.h"
#include "Features/Puzzle/DoubleSidedTiles/DoubleSidedTileData.h"

namespace Tilvane {

// A key that lies on a tile until the tile's category is complete.
struct ChestQuestKey {
  std::string categoryName;
  std::string tileName;  // its word
  bool collected = false;

  void Fields(auto& field) {
    field("category_name", categoryName);
    field("tile_name", tileName);
    field("collected", collected);
  }
};

// One for each category, on its first tile that has but one side, until there are so many.
std::vector<ChestQuestKey> CreateNewKeys(std::span<const Tile> tiles, const DoubleSidedTiles& doubleSided,
                                         int keysAmount);

}  // namespace Tilvane
