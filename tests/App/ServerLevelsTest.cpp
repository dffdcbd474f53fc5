/*
 * Plays whole levels through the running game, once for each kind in TestLevels::ServerKinds().
 * The level is written out as asset files before the game starts, and a LevelPlayer then solves it
 * category by category. Between categories the tests compare what can be read on the screen with
 * the board model. One test goes on to the end of the level, the other restarts the game once a
 * category is solved.
 */
#include <gtest/gtest.h>

#include "Engine/Text/Letters.h"
#include "Features/Puzzle/Board/CompletedLevel.h"
#include "Support/ChangedAssets.h"
#include "Support/LevelPlayer.h"
#include "Support/TestLevels.h"

// Kinds of levels that the game doesn't ship, played through the whole game.
namespace Tilvane {
namespace {

class ServerLevelsTest : public testing::TestWithParam<TestLevels::Kind> {
 protected:
  std::string Assets() {
    assets.Write("LevelsContainer",
                 R"({"LocalLevels":[{"LocaleId":"EN","LevelDataRef":"library","LevelMapRef":"map"}]})");
    assets.Write("library", Velmora::ToJson(std::vector{GetParam().level}));
    assets.Write("map", R"(["level", "level"])");
    return assets.Path();
  }

  void ExpectToSeeTheBoard() {
    const BoardModel board = player.Board();
    for (const Tile& tile : board.VisibleTiles()) {
      const bool isPicture = tile.isPictureCategoryCompleted && !board.Level().textLevel;
      EXPECT_EQ(player.Read(tile.coordinates),
                isPicture ? "pictures/" + Engine::ToLower(tile.word) : board.ShownWord(tile));
    }
  }

  // Ends when the category has been shown.
  void SolveCategory() {
    // Measures against the count at entry, so it returns after one more category. A failed
    // assertion leaves only this method, which is why callers wrap it in ASSERT_NO_FATAL_FAILURE.
    const int solved = player.Level().CompletedTotalCategoryCount();
    for (int move = 0; player.Level().CompletedTotalCategoryCount() == solved; ++move) {
      ASSERT_LT(move, 30);
      ASSERT_TRUE(player.PlayMove());
      player.Wait(0.4);
    }
    if (!player.Level().IsLevelComplete()) player.Wait(7);
  }

  ChangedAssets assets;
  // Must stay below assets: members are built in order of declaration, and Assets() writes into
  // assets while player is being built.
  LevelPlayer player{1, Assets()};
};

TEST_P(ServerLevelsTest, IsPlayedToItsEnd) {
  EXPECT_TRUE(GetParam().level.IsSound());  // or else the download would be refused
  ASSERT_EQ(player.Level().levelUniqId, "level");
  const auto& completed = player.Get<ViewCompletedLevelDataProvider>();
  while (!player.Level().IsLevelComplete()) {
    ExpectToSeeTheBoard();
    ASSERT_NO_FATAL_FAILURE(SolveCategory());
  }
  // Six tiles go to a category, so a level of 24 tiles must end with 4 completed categories.
  const std::size_t rows = player.Level().tileData.size() / 6;
  for (int frame = 0; completed.CompletedLevelData().categories.empty(); ++frame) {
    ASSERT_LT(frame, 100);
    player.Wait(0.05);
  }
  ExpectToSeeTheBoard();
  EXPECT_EQ(completed.CompletedLevelData().categories.size(), rows);
  EXPECT_EQ(player.User().LevelNum(), 2);
}

TEST_P(ServerLevelsTest, IsResumedAfterARestartButNotWithATileMissing) {
  while (std::ranges::none_of(player.Level().tileData, &Tile::isColorCategoryCompleted)) {
    ASSERT_NO_FATAL_FAILURE(SolveCategory());
  }
  const int solved = player.Level().CompletedTotalCategoryCount();
  player.Launch();
  player.Wait(3);
  EXPECT_EQ(player.Level().CompletedTotalCategoryCount(), solved);
  ExpectToSeeTheBoard();

  std::vector<Tile>& tiles = player.User().LevelData()->tileData;
  // Drops the tile after the first one in a solved category; the loop above made sure that there
  // is such a tile. The next launch must then begin the level again with nothing solved.
  tiles.erase(std::ranges::find_if(tiles, &Tile::isColorCategoryCompleted) + 1);
  player.User().Save();
  player.Launch();
  player.Wait(3);
  EXPECT_EQ(player.Level().CompletedTotalCategoryCount(), 0);
  ExpectToSeeTheBoard();
}

INSTANTIATE_TEST_SUITE_P(OfEveryKind, ServerLevelsTest, testing::ValuesIn(TestLevels::ServerKinds()),
                         [](const auto& kind) { return kind.param.name; });

}  // namespace
}  // namespace Tilvane
