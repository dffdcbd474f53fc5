#pragma once

#include <string>

#include "Engine/Core/Random.h"
#include "Engine/Core/Saturate.h"
#include "Features/Common/User/TriviaLevelProgress.h"
#include "Features/Modes/Trivia/World/TriviaLevelSaveDelta.h"
#include "Modules/Storage/Storage.h"

namespace Tilvane::Trivia {

struct TriviaProgressData {
  int currentLevelIndex = 0;
  int totalLevelProgressIndex = 0;  // the furthest level reached; maxLevelIndex + 1 when all are won
  int lastCompletedLevelIndex = 0;
  int maxLevelIndex = 0;  // in the language that was played last
  bool hasTutorialShown = false;
  int levelAttemptAmount = 0;
  int randomLevelsCompletedAmount = 0;
  bool isLevelContinue = false;
  TriviaLevelSaveDelta levelSaveDelta;  // empty when no round is under way

  RECORD_FIELDS(currentLevelIndex, totalLevelProgressIndex, lastCompletedLevelIndex, maxLevelIndex,
                hasTutorialShown, levelAttemptAmount, randomLevelsCompletedAmount, isLevelContinue,
                levelSaveDelta)
};

// The player's trivia progress and the round under way, in a file of their own. After the last level the
// levels repeat at random. Unlike a SavedRecord it can be saved again after it was cleared.
class TriviaProgressDataProvider : public ITriviaLevelProgress {
 public:
  TriviaProgressDataProvider(Velmora::IStorage& storage, Engine::Random& random)
      : _storage(storage), _random(random) {}

  // Reads the file. Nothing is saved before this.
  void Initialize();

  int CurrentLevelIndex() const override { return _data.currentLevelIndex; }
  int CurrentLevelNumber() const { return Engine::AddSaturated(CurrentLevelIndex(), 1); }
  int TotalLevelProgress() const override { return Engine::AddSaturated(_data.totalLevelProgressIndex, 1); }
  int CompletedRandomLevelsInRow() const { return _data.randomLevelsCompletedAmount; }
  // The number that the player sees. It keeps growing through the random levels.
  int GetTotalLevelCompleted() const {
    return Engine::AddSaturated(TotalLevelProgress(), CompletedRandomLevelsInRow());
  }
  int LastCompletedLevelIndex() const { return _data.lastCompletedLevelIndex; }
  int LevelAttemptAmount() const { return _data.levelAttemptAmount; }
  bool IsRandomLevel() const { return _data.maxLevelIndex < _data.totalLevelProgressIndex; }
  bool IsLevelContinue() const { return _data.isLevelContinue; }
  bool HasTutorialShown() const { return _data.hasTutorialShown; }

  // Also true for the empty round of a file that was just read.
  bool HasSavedProgress() const { return _hasSavedProgress; }
  const TriviaLevelSaveDelta& LevelSaveDelta() const { return _data.levelSaveDelta; }

  // Reaches the file with the next save.
  void SetLevelContinueStatus(bool isContinue) { _data.isLevelContinue = isContinue; }

  void IncrementLevelAttemptsAndSave();
  void SetTutorialShownAndSave();
  void SaveCurrentLevelState(TriviaLevelSaveDelta round);
  void SetMaxLevelAmountIndexAndSave(int index);
  void CompleteLevelAndSave(int currentLevelIndex);
  void SetTotalLevelProgressIndexAndSave(int index);
  void ClearSavedProgressAndSave();

  // Starts a new record and deletes the file.
  void ClearAllData();

 private:
  void DropRound();
  void Save();

  Velmora::IStorage& _storage;
  Engine::Random& _random;
  TriviaProgressData _data;
  bool _isInitialized = false;
  bool _hasSavedProgress = false;
  std::string _savedText;
};

}  // namespace Tilvane::Trivia
