/*
 * Checks that a board can be restored from its files after each move, and that a damaged save
 * still leads to a level that can be won. Each test runs for every kind of test level. Play()
 * makes the moves, Damage() spoils either the text of a file or the record behind it, and
 * OpenFromFiles() reads everything back through the same services. The random is seeded once in
 * the fixture, so a failing round can be repeated.
 */
#include <gtest/gtest.h>

#include "Support/BoardPlayer.h"
#include "Support/Environment.h"
#include "Support/LevelServices.h"
#include "Support/TestLevels.h"

namespace Tilvane {
namespace {

using Record::LevelData;

// For a long run: TILVANE_DAMAGED_BOARDS=5000 ./test SavedBoard
int DamagedBoardCount() { return FromEnvironment("TILVANE_DAMAGED_BOARDS", 60); }

// Returns the number of moves made.
int Play(BoardModel& board, int mostMoves = 200) {
  int moves = 0;
  for (; moves < mostMoves; ++moves) {
    const auto move = FindMove(board);
    if (!move) break;
    move->Play(board);
  }
  return moves;
}

void DamageRecord(LevelData& level, Engine::Random& random) {
  std::vector<Tile>& tiles = level.tileData;
  // The upper bound of NextInt() is exclusive, so this stays short of end(), but `tiles` must not
  // be empty. Both picks may hit the same tile, and then an exchange between them changes nothing.
  const auto any = [&] { return tiles.begin() + random.NextInt(0, static_cast<int>(tiles.size())); };
  const auto tile = any(), other = any();
  const int step = random.NextInt(0, 2) == 0 ? -1 : 1;
  constexpr std::array flags{&Tile::isPictureCategory, &Tile::isExtraCategory,
                             &Tile::isPictureCategoryCompleted, &Tile::isColorCategoryCompleted};
  // Draws 0 to 10, so the default stands for 10 alone and the eleven kinds of damage are equally
  // likely.
  switch (random.NextInt(0, 11)) {
    case 0: tiles.erase(tile); break;
    case 1: tiles.pop_back(); break;
    case 2: tiles.push_back(Tile(*tile)); break;
    case 3: std::tie(tile->word, tile->category) = std::pair(other->word, other->category); break;
    case 4: tile->category = other->category; break;
    case 5: (*tile).*flags[random.NextInt(0, flags.size())] ^= true; break;
    // Moves the tile by one to four rows up or down, which may take it off the board or onto
    // another tile.
    case 6: tile->coordinates.y += step * random.NextInt(1, 5); break;
    case 7: std::swap(tile->coordinates, other->coordinates); break;
    case 8: level.completedCategoryCountWithoutExtra += step; break;
    case 9: level.completedExtraCategoryCount += step; break;
    default: level.categoryCount += step;
  }
}

// Of what lies between two keys of a file.
void FlipBit(std::string& text, std::string_view from, std::string_view to, Engine::Random& random) {
  // Both keys have to occur in the text. The range begins with the first key itself, so its name
  // can be hit too, and ends before the last occurrence of the second.
  const int place = random.NextInt(static_cast<int>(text.find(from)), static_cast<int>(text.rfind(to)));
  // Flips one of the bits 0 to 6, so an ASCII character stays ASCII, though it may turn into a
  // quote, a brace or a control character.
  text.at(place) ^= static_cast<char>(1 << random.NextInt(0, 7));
}

class SavedBoardTest : public testing::TestWithParam<TestLevels::Kind> {
 protected:
  SavedBoardTest() {
    device.configs->doubleSidedTilesData = {{.enabled = true, .locale = {"EN"}}};
    device.configs->anagramData = {{.enabled = true, .locale = {"EN"}, .levelsBalance = {{"6x4", {{4, 4}}}}}};
    device.configs->blanksData = {{.enabled = true, .locale = {"EN"}, .levelsBalance = {{"6x4", {{4, 3}}}}}};
    run.random.Seed(1);
  }

  std::unique_ptr<BoardModel> OpenFromFiles() {
    // LoadLevel() works on what these two have read, so they come first. Neither is waited for
    // here, so both have to finish as soon as they are started.
    run.scope.Start(run.users.Initialize());
    run.scope.Start(run.doubleSidedTiles.Initialize());
    return run.loader.LoadLevel(GetParam().level);
  }

  void Damage() {
    std::map<std::string, std::string>& files = device.storage.texts;
    const auto doubleSided = files.find(Velmora::StoragePaths::FileDoubleSidedTileKey);
    const int kind = run.random.NextInt(0, 4);
    // A level without a file of double-sided tiles falls through to the next branch, which then
    // takes kinds 0 and 1. Kinds 2 and 3 change the record instead and save it as well-formed
    // text.
    if (kind == 0 && doubleSided != files.end()) {
      FlipBit(doubleSided->second, "double_sided_tiles", "}", run.random);
    } else if (kind <= 1) {
      FlipBit(files.at(Velmora::StoragePaths::FileUserStorageKey), "tile_data", "hinted_categories",
              run.random);
    } else {
      DamageRecord(*run.users.LevelData(), run.random);
      run.users.Save();
    }
  }

  Device device;
  LevelServices run{device};
};

TEST_P(SavedBoardTest, IsResumedAfterEveryMove) {
  auto board = OpenFromFiles();
  EXPECT_FALSE(run.loader.IsResumed());
  while (Play(*board, 1) > 0 && !board->IsLevelComplete()) {
    const std::string saved =
        Velmora::ToJson(board->Level()) + Velmora::ToJson(board->Specials().doubleSided);
    board = OpenFromFiles();
    ASSERT_TRUE(run.loader.IsResumed());
    ASSERT_EQ(Velmora::ToJson(board->Level()) + Velmora::ToJson(board->Specials().doubleSided), saved);
  }
  // The loop also ends when no move is found, so this tells a win from a dead end.
  EXPECT_TRUE(board->IsLevelComplete());
}

TEST_P(SavedBoardTest, CanBeWonAfterAnyDamage) {
  const int movesToWin = Play(*OpenFromFiles());
  for (int round = 0; round < DamagedBoardCount(); ++round) {
    device.storage.texts.clear();
    // The bound is exclusive: if a win takes 20 moves, at most 19 are made here, and the board
    // that gets damaged is still unsolved.
    Play(*OpenFromFiles(), run.random.NextInt(0, movesToWin));
    Damage();
    const auto board = OpenFromFiles();
    ASSERT_FALSE(board->IsLevelComplete()) << "round " << round;
    Play(*board);
    // Damage may put the last tile in its place; any move then completes the row.
    for (const Tile& tile : board->VisibleTiles()) {
      if (board->IsLevelComplete()) break;
      if (!board->Swap({4, tile.coordinates.y}, {5, tile.coordinates.y}).empty()) Play(*board);
    }
    ASSERT_TRUE(board->IsLevelComplete()) << "round " << round;
    // A board that counts as complete isn't enough; a tile left without its flag would mean that
    // the damage survived in the record.
    ASSERT_TRUE(std::ranges::all_of(board->Level().tileData, &Tile::isColorCategoryCompleted))
        << "round " << round;
  }
}

// The name becomes part of the test's name, so it has to be unique and made of letters, digits or
// underscores.
INSTANTIATE_TEST_SUITE_P(OfEveryKind, SavedBoardTest, testing::ValuesIn(TestLevels::AllKinds()),
                         [](const auto& kind) { return kind.param.name; });

}  // namespace
}  // namespace Tilvane
