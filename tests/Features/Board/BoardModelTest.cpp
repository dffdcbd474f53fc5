/*
 * Checks what a board reports for a move, on a small level whose words name their own category.
 * The level is spoilt by exchanging two words, laid out, and solved with one swap.
 */
#include <gtest/gtest.h>

#include "Features/Board/BoardModel.h"
#include "Features/Level/LevelLayout.h"

namespace Tilvane {
namespace {

// "A1" to "A6" belong to "A", and so on.
LevelInfo WordLevel(int columns, int rows) {
  LevelInfo level;
  level.size = std::to_string(columns) + "x" + std::to_string(rows);
  level.categories = rows;
  for (int row = 0; row < rows; ++row) {
    const std::string category(1, static_cast<char>('A' + row));
    for (int column = 1; column <= columns; ++column) {
      level.cells.push_back({.word = category + std::to_string(column), .category = category});
    }
  }
  return level;
}

TEST(BoardModelTest, AMoveTellsWhatItCompleted) {
  LevelInfo level = WordLevel(6, 4);
  // Cells are stored row by row, six to a row, so this exchanges A1 and B1.
  std::swap(level.cells[0], level.cells[6]);
  const auto data = std::make_shared<Record::LevelData>(LayOut(level, 0));
  BoardModel board(data, {});

  // One swap touches two rows at most, yet four are reported: those that were already whole are
  // told with it.
  const std::vector<BoardEvent> events = board.Swap({5, 0}, {5, 1});
  ASSERT_EQ(events.size(), 6);  // the swap, four rows and the level
  EXPECT_EQ(std::get<RowCompleted>(events[4]).category, "D");
  EXPECT_TRUE(std::holds_alternative<LevelCompleted>(events[5]));
  // A finished level accepts no more moves.
  EXPECT_TRUE(board.Swap({0, 0}, {0, 1}).empty());
}

}  // namespace
}  // namespace Tilvane
