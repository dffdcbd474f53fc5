#pragma once

#include <map>
#include <span>
#include <string>
#include <vector>

#include "Engine/Core/Random.h"
#include "Features/Common/Level/GameFieldSettings.h"
#include "Features/Common/Level/Tile.h"

namespace Tilvane {

// A tile with a word on each side, of which only its own belongs to its category. It can be flipped but not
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

// Puts the words on the backs of some tiles. Such a tile binds its row to its category, so each has a row and
// a category of its own, and the whole category is visible: otherwise the level might not be solvable. A word
// is left over when there is no such tile.
DoubleSidedTiles SelectRandomTiles(std::span<const Tile> tiles, const GameFieldSettings& size,
                                   const std::vector<std::string>& words, Engine::Random& random);

// Whether the saved ones that are not settled yet keep to the same rules.
bool FitsBoard(const DoubleSidedTiles& saved, std::span<const Tile> tiles, const GameFieldSettings& size);

}  // namespace Tilvane
