/*
 * Checks what the level loader does with a saved board: when it resumes it, when it begins anew,
 * and which special tiles, order and time limit a level gets. The fixture's device holds the
 * configuration and the storage, and each Open() builds new services on that device, so progress
 * passes between runs through storage alone. Most comparisons use Show(), which turns the visible
 * tiles into one string in board order.
 */
#include <gtest/gtest.h>
#include <random>

#include "Support/BoardPlayer.h"
#include "Support/LevelServices.h"
#include "Support/TestLevels.h"

namespace Tilvane {
namespace {

// "Alfa1" to "Alfa6" belong to "Alfa", and so on.
LevelInfo Words() {
  LevelInfo level;
  level.uuid = "level";
  level.size = "6x4";
  level.categories = 4;
  level.doubleSidedTiles = {"Left", "Right"};
  // Cells run column by column: 0 is "Alfaa", 1 "Bravoa", 4 "Alfab" and 23 "Golff". The sequences
  // in the tests below refer to these indexes.
  for (const char* column : {"a", "b", "c", "d", "e", "f"}) {
    for (const std::string category : {"Alfa", "Bravo", "Delta", "Golf"}) {
      level.cells.push_back({category + column, category});
    }
  }
  return level;
}

class LevelLoaderTest : public testing::Test {
 protected:
  LevelLoaderTest() {
    device.configs->doubleSidedTilesData = {{.enabled = true, .locale = {"EN"}}};
    // The balance is looked up by size and category count, so "6x4" and 4 have to agree with
    // Words(). It then gives 4 anagrams, or 3 blanked words from the line below.
    device.configs->anagramData = {{.enabled = true, .locale = {"EN"}, .levelsBalance = {{"6x4", {{4, 4}}}}}};
    device.configs->blanksData = {{.enabled = true, .locale = {"EN"}, .levelsBalance = {{"6x4", {{4, 3}}}}}};
  }

  // In a new run of the game.
  std::unique_ptr<BoardModel> Open(const LevelInfo& level) {
    // The new services are built before the old ones are destroyed. Whatever a test took from the
    // former `run` is gone afterwards and has to be fetched again.
    run = std::make_unique<LevelServices>(device);
    return run->loader.LoadLevel(level);
  }

  static std::string Show(const BoardModel& board) {
    std::string words;
    for (const Tile& tile : board.VisibleTiles()) words += board.ShownWord(tile) + " ";
    return words;
  }

  Device device;
  std::unique_ptr<LevelServices> run;
};

TEST_F(LevelLoaderTest, ALevelIsTakenUpWhereItWasLeft) {
  LevelInfo level = Words();
  level.doubleSided = true;
  const auto board = Open(level);
  for (int x = 0; x < 6; ++x) board->Swap({x, 0}, {5, 1});
  board->Flip({0, 0});
  const std::string left = Show(*board);
  EXPECT_EQ(Show(*Open(level)), left);

  // A changed word means the saved tiles no longer belong to this level, so it isn't resumed.
  level.cells[0].word = "New";
  EXPECT_NE(Show(*Open(level)), left);
}

TEST_F(LevelLoaderTest, ALevelBeginsAnewWhenItsTilesLieNowhere) {
  const std::string words = Show(*Open(Words()));
  // The places lie right of, left of, above and far below the 6x4 board. The last is within its
  // bounds, so a range check alone wouldn't refuse it.
  for (const Coordinates place : {Coordinates{7, 0}, {-1, 0}, {0, -1}, {0, 1 << 30}, {3, 2}}) {
    Tile& tile = run->users.LevelData()->tileData.front();
    tile.word = "Lost";
    tile.coordinates = place;
    run->users.Save();
    EXPECT_EQ(Show(*Open(Words())), words);
  }
}

TEST_F(LevelLoaderTest, WhatAnUpdateSaysOfALevelHoldsAtOnce) {
  LevelInfo level = Words();
  Open(level)->Swap({0, 0}, {5, 1});
  const std::string left = Show(*Open(level));
  // Unlike a changed word, a changed flag leaves the saved board usable: the new value is taken
  // over and the tiles stay where they were.
  level.hardLevel = true;
  const auto board = Open(level);
  EXPECT_TRUE(board->Level().isHardLevel);
  EXPECT_EQ(Show(*board), left);
}

TEST_F(LevelLoaderTest, ASolvedLevelBeginsAnew) {
  const auto board = Open(Words());
  while (const auto move = FindMove(*board)) move->Play(*board);
  ASSERT_TRUE(board->IsLevelComplete());
  EXPECT_FALSE(Open(Words())->IsLevelComplete());
}

TEST_F(LevelLoaderTest, EveryAttemptHasItsOrder) {
  LevelInfo level = Words();
  level.sequences.resize(2);
  level.sequences[1].data = {23, 22, 21, 20, 19, 18, 17};
  Open(level);
  // Without tiles there is nothing to resume, so the next load deals the level anew, now with one
  // attempt counted and therefore with sequences[1].
  run->users.LevelData()->tileData.clear();
  run->users.IncreaseLevelAttempts();
  const auto board = run->loader.LoadLevel(level);
  // Only the seven listed cells come onto the board. The first six, 23 down to 18, appear in
  // reverse, from "Deltae" (18) to "Golff" (23), and 17, "Bravoe", follows.
  EXPECT_EQ(Show(*board), "Deltae Golfe Alfaf Bravof Deltaf Golff Bravoe ");
  EXPECT_EQ(board->Level().levelSeedNum, 1);
}

TEST_F(LevelLoaderTest, TellsWhetherThereIsProgressAndStoresTheOrderOfAnAttempt) {
  LevelServices fresh(device);
  EXPECT_FALSE(fresh.loader.HasLevelProgressDefault());
  fresh.loader.UpdateSeed(4);
  EXPECT_EQ(fresh.users.LevelData()->levelSeedNum, 4);

  LevelInfo level = Words();
  level.sequences.resize(3, {.data = {0, 1, 2}});
  const auto board = Open(level);
  run->loader.UpdateSeed(4);
  // The seed wraps around the number of sequences: 4 modulo 3 is 1. Without a level loaded, as
  // above, 4 is stored unchanged.
  EXPECT_EQ(board->Level().levelSeedNum, 1);
  // Resetting a daily level must leave the progress of the default level alone; only the reset of
  // that level itself, two lines below, clears it.
  run->loader.LoadDailyLevel("01062025", level)->Reset();
  EXPECT_TRUE(run->loader.HasLevelProgressDefault());
  run->loader.LoadLevel(level)->Reset();
  EXPECT_FALSE(run->loader.HasLevelProgressDefault());
}

TEST_F(LevelLoaderTest, DoubleSidedTilesNeverMakeALevelWithHiddenRowsUnsolvable) {
  LevelInfo level = TestLevels::WithMerges(TestLevels::Words(), {"P", "Q"});
  level.doubleSidedTiles = {"1", "2", "3", "4"};
  const auto isSolved = [this](const LevelInfo& played) {
    // Without this reset the loader could resume the board of the previous call instead of dealing
    // the level it is given.
    run->users.ResetDefaultLevel();
    const auto board = run->loader.LoadLevel(played);
    // A double-sided tile has to be in sight from the start, exactly once, and so never in a
    // hidden row.
    for (const auto& [word, sides] : board->Specials().doubleSided) {
      EXPECT_EQ(std::ranges::count(board->VisibleTiles(), word, &Tile::word), 1);
    }
    for (int moves = 0; moves < 100 && FindMove(*board); ++moves) FindMove(*board)->Play(*board);
    return board->IsLevelComplete();
  };
  EXPECT_EQ(Open(level)->Level().categoriesAvailableInitially, 2);  // the pictures
  int solvable = 0;
  for (int seed = 0; seed < 80; ++seed) {
    run->random.Seed(seed);
    std::ranges::shuffle(level.cells.begin() + 6, level.cells.end(), std::mt19937(seed));
    level.doubleSided = false;
    // Some shuffles can't be finished by FindMove() even with plain tiles. They say nothing about
    // double-sided ones and are skipped.
    if (!isSolved(level)) continue;
    ++solvable;
    level.doubleSided = true;
    EXPECT_TRUE(isSolved(level)) << "seed " << seed;
  }
  // Keeps the test from passing with hardly a layout compared.
  EXPECT_GE(solvable, 10);
}

TEST_F(LevelLoaderTest, ATimeLimitCountsWhileLevelsAreTimed) {
  LevelInfo level = Words();
  level.specialMechanic = "timer";
  level.limitation = 90;
  EXPECT_FALSE(Open(level)->Level().IsTimerEnabled());
  // Drops the save of the first Open(), so that the level is dealt again under the changed
  // configuration.
  device.storage.texts.clear();
  device.configs->timer.isEnabled = true;
  EXPECT_EQ(Open(level)->Level().limitationTimeLimit, 90);
}

TEST_F(LevelLoaderTest, ALevelHasItsSpecialTiles) {
  struct Case {
    bool LevelInfo::* flag;
    std::size_t doubleSided, ciphered, keys;
  };
  for (const auto& [flag, doubleSided, ciphered, keys] : std::initializer_list<Case>{
           {&LevelInfo::doubleSided, 2, 0, 2},
           {&LevelInfo::hardLevel, 0, 0, 2},
           {&LevelInfo::anagram, 0, 4, 2},
           {&LevelInfo::blanks, 0, 3, 2},
           {&LevelInfo::pictureLevel, 0, 0, 2},
       }) {
    LevelInfo level = Words();
    // Every case asks for double-sided tiles as well, and each of the other flags has to win over
    // them, which is why those rows expect 0.
    level.doubleSided = true;
    level.*flag = true;
    device.storage.texts.clear();
    const SpecialTiles special = Open(level)->Specials();
    EXPECT_EQ(special.doubleSided.size(), doubleSided);
    EXPECT_EQ(special.cipherWords.words.size(), ciphered);
    EXPECT_EQ(special.keys.size(), keys);
    EXPECT_EQ(Open(level)->Specials().cipherWords, special.cipherWords);
    EXPECT_TRUE(run->loader.LoadDailyLevel("01062025", level)->Specials().keys.empty());
  }
}

}  // namespace
}  // namespace Tilvane
