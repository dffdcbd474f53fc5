/*
 * Checks which tiles become special on small boards: double-sided ones are drawn at random, keys
 * are placed in reading order. Tiles puts the row and column into each word, so the tests can tell
 * from a word alone where its tile lies.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <set>

#include "Features/Puzzle/DoubleSidedTiles/DoubleSidedTileData.h"
#include "Features/Puzzle/Keys/ChestQuestKey.h"

namespace Tilvane {
namespace {

using testing::ElementsAre;
using testing::Field;

// Every letter is a tile of that category.
std::vector<Tile> Tiles(const std::vector<std::string>& rows) {
  std::vector<Tile> tiles;
  for (int y = 0; y < std::ssize(rows); ++y) {
    for (int x = 0; x < std::ssize(rows[y]); ++x) {
      tiles.emplace_back(TileInfo{rows[y][x] + std::to_string(y) + std::to_string(x), {rows[y][x]}})
          .coordinates = {x, y};
    }
  }
  return tiles;
}

TEST(DoubleSidedTilesTest, EachHasARowAndACategoryOfItsOwn) {
  const std::vector<Tile> tiles = Tiles({"AABB", "ABBB", "BCCA", "CCCA"});
  Engine::Random random;
  for (int seed = 0; seed < 100; ++seed) {
    random.Seed(seed);
    std::set<std::string> categories;
    std::set<char> rows;
    // Five backs are offered, but with three categories and no repeats at most three can be used.
    const DoubleSidedTiles selected =
        SelectRandomTiles(tiles, {"4x4", 4, 4}, {"1", "2", "3", "4", "5"}, random);
    for (const auto& [word, sides] : selected) {
      EXPECT_TRUE(categories.insert(sides.categoryName).second);
      EXPECT_TRUE(rows.insert(word[1]).second);
    }
    EXPECT_GE(selected.size(), 2);
  }
}

TEST(ChestQuestKeyTest, EveryCategoryHasItsKeyOnItsFirstTileThatHasOneSide) {
  const std::vector<Tile> tiles = Tiles({"AAB", "CAD"});
  const auto word = [](const char* name) { return Field(&ChestQuestKey::tileName, name); };
  // A00 has two sides, so the key for "A" goes to A01. Asking for nine keys gives four, one each
  // for A, B, C and D.
  EXPECT_THAT(CreateNewKeys(tiles, {{"A00", {"A", "Other"}}}, 3),
              ElementsAre(word("A01"), word("B02"), word("C10")));
  EXPECT_EQ(CreateNewKeys(tiles, {}, 9).size(), 4);
}

}  // namespace
}  // namespace Tilvane
