#pragma once

#include <map>
#include <string>

#include "Modules/Records/Codec.h"

namespace Tilvane {

// A tile with a word on either side, of which only its own belongs to its category.
struct DoubleSidedTileData {
  std::string categoryName;
  std::string tileSideName;  // the other word
  bool isCorrectSide = false;
  bool isHinted = false;  // settled by a hint or by its category: an ordinary tile from then on

  void Fields(auto& field) {
    field("category_name", categoryName);
    field("tile_side_name", tileSideName);
    field("is_correct_side", isCorrectSide);
    field("is_hinted", isHinted);
  }
};

using DoubleSidedTiles = std::map<std::string, DoubleSidedTileData>;  // by the tile's own word

}  // namespace Tilvane
