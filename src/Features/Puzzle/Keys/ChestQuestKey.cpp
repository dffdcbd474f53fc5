/*
 * Picks the tiles that carry keys in one pass over the tiles, in their given order. With A
 * two-sided, then B, A, B and two keys wanted, the keys go to B and the second A.
 */
#include "Features/Puzzle/Keys/ChestQuestKey.h"

#include <algorithm>

#include "Features/Common/Logging/Logger.h"

namespace Tilvane {

std::vector<ChestQuestKey> CreateNewKeys(std::span<const Tile> tiles, const DoubleSidedTiles& doubleSided,
                                         int keysAmount) {
  std::vector<ChestQuestKey> keys;
  for (const Tile& tile : tiles) {
    if (std::ssize(keys) >= keysAmount) return keys;
    if (!doubleSided.contains(tile.word) &&
        std::ranges::count(keys, tile.category, &ChestQuestKey::categoryName) == 0) {
      keys.push_back({tile.category, tile.word});
    }
  }
  // Too few suitable categories is logged, and the caller gets the shorter list.
  if (std::ssize(keys) < keysAmount) {
    Logger().Error("Category amount on level les tan keys amount {0}", keysAmount);
  }
  return keys;
}

}  // namespace Tilvane
