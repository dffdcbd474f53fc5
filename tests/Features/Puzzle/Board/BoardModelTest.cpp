/*
 * Plays single moves on small boards written as rows of letters and checks the events they return
 * and the tiles they leave behind. Open turns the letters into a level and a model, the tests
 * swap, flip or ask for hints, and Show turns the result back into letters. A refused move returns
 * no events; otherwise the move's own event is followed by one for each row it completed.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <set>

#include "Features/Puzzle/Board/BoardModel.h"

namespace Tilvane {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using testing::SizeIs;

// Every letter is a tile of that category, a small one a picture. Rows below the fourth are hidden.
std::unique_ptr<BoardModel> Open(const std::vector<std::string>& rows, SpecialTiles special = {}) {
  auto level = std::make_shared<Record::LevelData>();
  level->size = "6x4";
  level->categoryCount = 8;
  for (int y = 0; y < std::ssize(rows); ++y) {
    for (int x = 0; x < std::ssize(rows[y]); ++x) {
      Tile& tile = level->tileData.emplace_back();
      tile.category = rows[y][x];
      // The word keeps the starting place, row before column: "D22" begins in row 2, column 2, and
      // special tiles are looked up by it. Coordinates are the other way round, so {5, 0} is the
      // end of the first row.
      tile.word = tile.category + std::to_string(y) + std::to_string(x);
      tile.coordinates = {x, y};
      tile.isPictureCategory = std::islower(rows[y][x]);
    }
  }
  return std::make_unique<BoardModel>(level, std::vector<TileInfo>{{"p", "P"}, {"q", "Q"}},
                                      std::move(special));
}

std::vector<std::string> Show(const BoardModel& board) {
  std::vector<std::string> rows;
  for (const Tile& tile : board.Level().tileData) {
    // Relies on tiles stored by row and then by column; a step back to an earlier row would cut
    // off the later ones. Skipped columns become blanks.
    rows.resize(tile.coordinates.y + 1);
    rows.back().resize(tile.coordinates.x, ' ');
    rows.back() += tile.category;
  }
  return rows;
}

template <class Event>
int Count(const std::vector<BoardEvent>& events) {
  return static_cast<int>(
      std::ranges::count_if(events, [](const auto& event) { return std::holds_alternative<Event>(event); }));
}

TEST(BoardModelTest, ARowIsCompleteWhenNothingInItIsInTheWay) {
  const std::vector<std::string> rows{"AAAAAB", "ABCDBC", "BBCCDD", "DDCCBB"};
  // Each call opens a fresh board and brings the sixth "A" into row 0, so only the special tile
  // decides whether the row is completed.
  const auto swap = [&](SpecialTiles special) {
    return Open(rows, std::move(special))->Swap({0, 1}, {5, 0});
  };

  const auto events = swap({});
  ASSERT_THAT(events, SizeIs(2));
  EXPECT_EQ(std::get<RowCompleted>(events[1]).category, "A");
  EXPECT_THAT(swap({.locked = {"A03"}}), SizeIs(1));
  EXPECT_THAT(swap({.doubleSided = {{"A03", {"A", "Other", false}}}}), SizeIs(1));
  EXPECT_THAT(swap({.doubleSided = {{"A03", {"A", "Other", true}}}}), SizeIs(2));
}

TEST(BoardModelTest, OnlyOpenTilesMove) {
  const auto board = Open({"AAAAAB", "ABBBBC", "BCDDCC", "CCDDDD"},
                          {.doubleSided = {{"D22", {"D", "Other"}}}, .locked = {"C21"}});
  ASSERT_THAT(board->Swap({0, 1}, {5, 0}), SizeIs(2));
  // This "B" can move, as the last swap shows, so the refusals before it are due to the other
  // place.
  const Coordinates open{3, 1};
  EXPECT_THAT(board->Swap({0, 0}, open), IsEmpty());  // solved
  EXPECT_THAT(board->Swap(open, {2, 2}), IsEmpty());  // double-sided
  EXPECT_THAT(board->Swap(open, {1, 2}), IsEmpty());  // locked
  EXPECT_THAT(board->Swap(open, {0, 9}), IsEmpty());
  EXPECT_THAT(board->Swap(open, open), IsEmpty());
  EXPECT_THAT(board->Swap(open, {0, 3}), SizeIs(1));
}

TEST(BoardModelTest, TurningATileMayCompleteItsRow) {
  const auto board =
      Open({"AAAAAA", "BBBBBC", "CBDDCC", "CCDDDD"}, {.doubleSided = {{"A03", {"A", "Other"}}}});
  EXPECT_EQ(board->ShownWord(*board->At({3, 0})), "Other");
  // Row 0 holds six "A" from the start, but one shows its other side. Turning it completes the
  // row, which then refuses another turn.
  const auto events = board->Flip({3, 0});
  ASSERT_THAT(events, SizeIs(2));
  EXPECT_EQ(std::get<TileFlipped>(events[0]).word, "A03");
  EXPECT_THAT(board->Flip({3, 0}), IsEmpty());
}

TEST(BoardModelTest, AHintedTileCannotBeTurnedBackAndIsSolvedLikeTheOthers) {
  const auto board =
      Open({"AAAAAB", "ABBBBC", "CBDDCC", "CCDDDD"}, {.doubleSided = {{"A03", {"A", "Other"}}}});
  Engine::Random random;
  // Six tiles are enough for all of "A", so A03 is painted too and turned to its category side.
  ASSERT_THAT(board->ShowColorHint(ColorHintType::Default, 6, random), SizeIs(1));
  EXPECT_THAT(board->Flip({3, 0}), IsEmpty());
  EXPECT_EQ(board->ShownWord(*board->At({3, 0})), "A03");
  ASSERT_THAT(board->Swap({0, 1}, {5, 0}), SizeIs(2));
  EXPECT_TRUE(std::ranges::none_of(board->VisibleTiles(), &Tile::isColorHintActivate));
}

TEST(BoardModelTest, TilesFallUpIntoTheGapsOfAPictureRow) {
  const std::vector<std::string> rows{"ppAppp", "BCpDBC", "CDBCDB", "DBCDBC", "EEEFFF", "FFFEEE"};
  const auto board = Open(rows);
  // The merged tile stays in column 2, where the last picture landed. The other columns move up by
  // one, and the five gaps in row 3 take hidden tiles in reading order: E, E, E, F, F.
  board->Swap({2, 1}, {2, 0});
  EXPECT_THAT(Show(*board), ElementsAre("BCPDBC", "CDACDB", "DBBDBC", "EECEFF", "FFFFEE", "E"));

  // D24 keeps its place in column 4, so the "B" below passes it to reach row 1.
  const auto stuck = Open(rows, {.locked = {"D24"}});
  stuck->Swap({2, 1}, {2, 0});
  EXPECT_THAT(Show(*stuck), ElementsAre("BCPDBC", "CDACBB", "DBBDDC", "EECEFF", "FFFFEE", "E"));
}

TEST(BoardModelTest, OneSwapMayCompleteTwoPictureRows) {
  const auto board = Open({"pppppq", "qqqqqp", "ABCABC", "BCABCA", "DDDDDD", "EEEEEE"});
  EXPECT_EQ(Count<PictureRowMerged>(board->Swap({5, 0}, {5, 1})), 2);
  EXPECT_EQ(board->At({5, 0})->category + board->At({5, 1})->category, "PQ");
}

TEST(BoardModelTest, AMergedTileOfATextLevelShowsItsCategory) {
  auto level = std::make_shared<Record::LevelData>();
  level->textLevel = true;
  const BoardModel board(level, {});
  Tile tile({"Obst-TL", "Essen"});
  EXPECT_EQ(board.ShownWord(tile), "Obst-TL");
  tile.isPictureCategoryCompleted = true;
  // The ending is dropped and the rest put in capitals, which must work beyond ASCII too.
  EXPECT_EQ(board.ShownWord(tile), "OBST");
  tile.word = "Tée";
  EXPECT_EQ(board.ShownWord(tile), "TÉE");
}

TEST(BoardModelTest, AGapThatNothingIsLeftToFillIsNoTile) {
  const auto board = Open({"pppppA", "BCDBCD", "CDBCDB", "DBCDBp", "EF"});
  // Row 3 gets five gaps but only E and F are hidden, so columns 2 to 4 stay empty and refuse a
  // swap.
  board->Swap({5, 3}, {5, 0});
  EXPECT_THAT(Show(*board), ElementsAre("BCDBCP", "CDBCDD", "DBCDBB", "EF   A"));
  EXPECT_THAT(board->Swap({0, 0}, {2, 3}), IsEmpty());
  EXPECT_THAT(board->Swap({0, 0}, {5, 3}), SizeIs(1));
}

TEST(BoardModelTest, NothingHappensOnceTheTimeIsUp) {
  auto level = std::make_shared<Record::LevelData>(Open({"AAAAAB", "ABBBBB"})->Level());
  // The limit is used up. The board shares this level object, so the 30 added later reach it and
  // the same swap then completes both rows.
  level->limitationTimeLimitInitial = level->limitationTimeLimit = level->limitationTimePassed = 60;
  BoardModel board(level, {});
  Engine::Random random;
  EXPECT_THAT(board.Swap({0, 1}, {5, 0}), IsEmpty());
  EXPECT_THAT(board.ShowColorHint(ColorHintType::Default, 2, random), IsEmpty());
  level->IncreaseLimitationTimeLimit(30);
  EXPECT_THAT(board.Swap({0, 1}, {5, 0}), SizeIs(3));
}

TEST(BoardModelTest, AColorHintPaintsWhatStillHelps) {
  const auto board = Open({"AAAAAB", "ABBCDD", "BBCCDD", "DDCCCB"},
                          {.cipherWords = {.words = {{"B05", "?"}, {"B11", "?"}}}});
  ASSERT_THAT(board->Swap({0, 1}, {5, 0}), SizeIs(2));
  Engine::Random random;
  const auto hint = [&] {
    std::string words;
    for (const BoardEvent& event : board->ShowColorHint(ColorHintType::Default, 3, random)) {
      for (const Tile& tile : std::get<TilesHinted>(event).tiles) words += tile.word + " ";
    }
    return words;
  };
  // A hint paints up to three unpainted tiles of one category. "A" is solved and never comes up,
  // B35 is the last "B" that is not ciphered, and the two ciphered words wait until nothing else
  // is left.
  EXPECT_EQ(hint(), "C13 C22 C23 ");
  EXPECT_EQ(hint(), "D14 D15 D24 ");
  EXPECT_EQ(hint(), "B12 B20 B21 ");
  EXPECT_EQ(hint(), "C32 C33 C34 ");
  EXPECT_EQ(hint(), "D25 D30 D31 ");
  EXPECT_EQ(hint(), "B35 ");
  EXPECT_EQ(hint(), "B05 B11 ");
  EXPECT_EQ(hint(), "");
}

TEST(BoardModelTest, ACategoryHintNamesWhatIsNotOnShow) {
  const auto board = Open({"AAAAAB", "ABBBBB", "CDCDCD", "DCDCEE", "CD"});  // some "C" and "D" are hidden
  Engine::Random random;
  std::set<std::string> named;
  // Only "A" and "B" have all six tiles in view. Each hint must change the name, so the two
  // alternate until both were named and "A" is on show.
  while (board->HintedCategory() != "A" || named.size() < 2) {
    const std::string onShow = board->HintedCategory();
    ASSERT_THAT(board->ShowCategoryHint(random), SizeIs(1));
    EXPECT_NE(board->HintedCategory(), onShow);
    named.insert(board->HintedCategory());
  }
  EXPECT_THAT(named, ElementsAre("A", "B"));
  ASSERT_THAT(board->Swap({0, 1}, {5, 0}), SizeIs(3));
  EXPECT_EQ(board->HintedCategory(), "");
  EXPECT_THAT(board->ShowCategoryHint(random), IsEmpty());
}

}  // namespace
}  // namespace Tilvane
