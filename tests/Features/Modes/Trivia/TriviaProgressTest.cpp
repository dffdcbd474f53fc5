/*
 * Checks how trivia progress moves on, repeats levels and is stored. The provider works on a
 * storage in memory, so a test can read the written text, damage it or load it again with
 * Initialize. The order of calls matters: progress is initialized first and told the highest level
 * index next, since that index decides when random levels begin.
 */
#include <gmock/gmock.h>

#include "Features/Modes/Trivia/Progress/TriviaProgressDataProvider.h"
#include "Support/MemoryStorage.h"

namespace Tilvane::Trivia {
namespace {

using Velmora::StoragePaths::FileTriviaDataKey;

// Levels 0 to 9 exist in these tests. Storage and random are declared before the provider that is
// built from them.
struct TriviaProgressTest : testing::Test {
  TriviaProgressTest() {
    progress.Initialize();
    progress.SetMaxLevelAmountIndexAndSave(9);
  }

  MemoryStorage storage;
  Engine::Random random;
  TriviaProgressDataProvider progress{storage, random};
};

// Winning level 5 moves both indexes to 6 and resets the attempts. Replaying level 2 afterwards
// changes just the last completed level. The full text also fixes the names and order of the
// stored keys.
TEST_F(TriviaProgressTest, AWinMovesOnAndAReplayDoesNot) {
  progress.SetTotalLevelProgressIndexAndSave(5);
  progress.IncrementLevelAttemptsAndSave();
  progress.CompleteLevelAndSave(5);
  progress.CompleteLevelAndSave(2);

  EXPECT_EQ(storage.texts[FileTriviaDataKey],
            R"({"currentLevelIndex":6,"totalLevelProgressIndex":6,"lastCompletedLevelIndex":2,)"
            R"("maxLevelIndex":9,"hasTutorialShown":false,"levelAttemptAmount":0,)"
            R"("randomLevelsCompletedAmount":0,"isLevelContinue":false,"levelSaveDelta":{"categories":[],)"
            R"("tiles":[],"gameState":{"currentLevelID":0,"currentLevel":0,"state":0,"healthAmount":0,)"
            R"("levelProgress":0,"maxLevelProgress":0,"isRandomLevel":false,"hintsUsed":0}}})");
}

TEST_F(TriviaProgressTest, LevelsRepeatAtRandomUntilThereAreMore) {
  progress.SetTotalLevelProgressIndexAndSave(9);
  std::set<int> played;
  // With 200 draws from ten levels, missing one is practically impossible. The total stays at 11
  // while the row of random wins grows.
  for (int wins = 1; wins <= 200; ++wins) {
    progress.CompleteLevelAndSave(progress.CurrentLevelIndex());
    ASSERT_TRUE(progress.IsRandomLevel());
    ASSERT_EQ(progress.TotalLevelProgress(), 11);
    ASSERT_EQ(progress.CompletedRandomLevelsInRow(), wins);
    played.insert(progress.CurrentLevelIndex());
  }
  EXPECT_THAT(played, testing::ElementsAre(0, 1, 2, 3, 4, 5, 6, 7, 8, 9));

  // Once there are more levels, the next win leads to index 10, the first one not yet played.
  progress.SetMaxLevelAmountIndexAndSave(19);
  progress.CompleteLevelAndSave(progress.CurrentLevelIndex());
  EXPECT_EQ(progress.CurrentLevelIndex(), 10);
  EXPECT_EQ(progress.GetTotalLevelCompleted(), 11);
}

TEST_F(TriviaProgressTest, OnlyChangesAreWritten) {
  // The same maximum, a continue flag alone and clearing an empty save must all leave the storage
  // untouched.
  storage.texts.clear();
  progress.SetMaxLevelAmountIndexAndSave(9);
  progress.SetLevelContinueStatus(true);
  progress.ClearSavedProgressAndSave();
  EXPECT_TRUE(storage.texts.empty());
}

TEST_F(TriviaProgressTest, ClearedProgressCanBeSavedAgain) {
  progress.SetTutorialShownAndSave();
  progress.ClearAllData();
  EXPECT_TRUE(storage.texts.empty());
  EXPECT_FALSE(progress.HasTutorialShown());

  // Clearing must also reset the values in memory, or this second call could look unchanged and
  // write nothing. Initialize then reads the flag back from storage.
  progress.SetTutorialShownAndSave();
  progress.Initialize();
  EXPECT_TRUE(progress.HasTutorialShown());
}

TEST_F(TriviaProgressTest, ADamagedFileGivesANewRecord) {
  // The text breaks off after a valid index of 4. Nothing of it may be used, so the index is 0.
  storage.texts[FileTriviaDataKey] = R"({"currentLevelIndex":4,"totalLe)";
  progress.Initialize();
  EXPECT_EQ(progress.CurrentLevelIndex(), 0);
  EXPECT_FALSE(progress.HasSavedProgress());
}

}  // namespace
}  // namespace Tilvane::Trivia
