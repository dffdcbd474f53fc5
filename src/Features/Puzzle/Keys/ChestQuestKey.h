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

  bool operator==(const ChestQuestKey&) const = default;

  void Fields(auto& field) {
    field("category_name", categoryName);
    field("tile_name", tileName);
    field("collected", collected);
  }
};

// Places up to that many keys, one per category, each on the category's first one-sided tile.
std::vector<ChestQuestKey> CreateNewKeys(std::span<const Tile> tiles, const DoubleSidedTiles& doubleSided,
                                         int keysAmount);

}  // namespace Tilvane
