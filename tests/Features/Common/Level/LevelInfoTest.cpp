/*
 * Pins the hash of a level with fixed fields to its exact text, so that a change to what goes into
 * it, or to its encoding, fails here before saved levels stop matching.
 */
#include <gtest/gtest.h>

#include "Features/Common/Level/LevelInfo.h"

namespace Tilvane {
namespace {

// Saved levels hold this hash.
TEST(LevelInfoTest, HashIsTheSameForEver) {
  LevelInfo level;
  level.id = 7;
  level.orderNum = 12;
  level.uuid = "lvl-a";
  level.difficulty = "easy";
  level.categories = 2;
  level.cells = {{"CAT", "ANIMALS"}, {"RED", "COLORS"}};
  level.sequences.emplace_back().hash = "s1";
  EXPECT_EQ(level.CalculateHash(), "wNLjCZWQeKYOoLAdsRhq3g==");
  // An extra category has to give another hash.
  level.extraCategory = "SHORT";
  level.cells[0].isExtraCategory = true;
  EXPECT_EQ(level.CalculateHash(), "t8m0gU5PCEU+PB2llwgxHg==");
}

}  // namespace
}  // namespace Tilvane
