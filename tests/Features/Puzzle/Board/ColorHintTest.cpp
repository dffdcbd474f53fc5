/*
 * Feeds FindBestFit small tables of categories and reads back the rows of the tiles it picks,
 * which shows the winning category and whether it was taken whole.
 */
#include <gtest/gtest.h>

#include "Features/Puzzle/Board/ColorHint.h"

namespace Tilvane {
namespace {

TEST(ColorHintTest, EachTypePrefersOtherTiles) {
  struct Case {
    ColorHintType type;
    std::vector<std::string> categories;  // a digit for each tile's row; "+" where there was a hint
    std::string painted;
  };
  // "02" beats "0123+" because it had no hint yet, but "0123+" still beats "11", whose tiles
  // already share a row. Limited may take part of a category: "001+" gives only the two in row 0.
  const std::vector<Case> cases{
      {ColorHintType::Default, {"012", "333", "01"}, "012"},
      {ColorHintType::Default, {}, ""},
      {ColorHintType::Smart, {"1112", "012"}, "012"},
      {ColorHintType::Smart, {"0123+", "11", "02"}, "02"},
      {ColorHintType::Smart, {"0123+", "11"}, "0123"},
      {ColorHintType::Limited, {"001", "222"}, "222"},
      {ColorHintType::Limited, {"001+", "222"}, "00"},
      {ColorHintType::Limited, {"001+", "222+"}, "222"},
      {ColorHintType::Limited, {"01", "012"}, "012"},
  };
  for (const auto& [type, categories, painted] : cases) {
    // Tile n is in row n. Candidates point into this vector, so it must not grow.
    std::vector<Tile> tiles(10);
    for (int y = 0; y < 10; ++y) tiles[y].coordinates.y = y;
    std::vector<HintCandidates> candidates;
    for (const std::string& category : categories) {
      candidates.emplace_back().isBoosted = category.ends_with('+');
      for (const char row : category) {
        if (row != '+') candidates.back().tiles.push_back(&tiles[row - '0']);
      }
    }
    std::string rows;
    for (const Tile* tile : FindBestFit(type, candidates, 2)) rows += std::to_string(tile->coordinates.y);
    EXPECT_EQ(rows, painted);
  }
}

}  // namespace
}  // namespace Tilvane
