#pragma once

#include <map>
#include <span>
#include <string>
#include <vector>

#include "Engine/Core/Random.h"
#include "Features/Common/Level/Tile.h"

namespace Tilvane {

// A tile with a word on either side, of which only its own belongs to its category. It can be turned, but not
// moved.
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

// Puts the words on the backs of some tiles, each in a row and of a category of its own, or the level could
// not be solved. A word is left over when there is no such tile.
DoubleSidedTiles SelectDoubleSidedTiles(std::span<const Tile> tiles, const std::vector<std::string>& words,
                                        Engine::Random& random);

}  // namespace Tilvane
