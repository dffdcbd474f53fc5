#pragma once

#include <string>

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

}  // namespace Tilvane
