/*
 * Holds the progress record in memory and mirrors it to storage. Initialize must come first, as
 * saves before it are ignored. The methods ending in AndSave change the record and then call Save,
 * which writes only when the text differs from the last one read or written.
 */
#include "Features/Modes/Trivia/Progress/TriviaProgressDataProvider.h"

#include "Features/Common/Logging/Logger.h"

namespace Tilvane::Trivia {

using Velmora::StoragePaths::FileTriviaDataKey;

void TriviaProgressDataProvider::Initialize() {
  _data = {};
  _hasSavedProgress = _storage.Read(FileTriviaDataKey, [this](const std::string& text) {
    if (Velmora::FromRecordJson(text, _data)) {
      _savedText = text;
      return true;
    }
    // An empty text is not an error; it just leaves the player without saved progress.
    if (!text.empty()) {
      Logger().Error("Failed to deserialize TriviaProgressData: {0}", "the text is not a progress record");
    }
    return false;
  });
  _isInitialized = true;
}

void TriviaProgressDataProvider::IncrementLevelAttemptsAndSave() {
  Engine::Increase(_data.levelAttemptAmount);
  Save();
}

void TriviaProgressDataProvider::SetTutorialShownAndSave() {
  _data.hasTutorialShown = true;
  Save();
}

void TriviaProgressDataProvider::SaveCurrentLevelState(TriviaLevelSaveDelta round) {
  _data.levelSaveDelta = std::move(round);
  _hasSavedProgress = true;
  Save();
}

void TriviaProgressDataProvider::SetMaxLevelAmountIndexAndSave(int index) {
  _data.maxLevelIndex = index;
  Save();
}

void TriviaProgressDataProvider::CompleteLevelAndSave(int currentLevelIndex) {
  if (currentLevelIndex >= _data.totalLevelProgressIndex && !IsRandomLevel()) {
    Engine::Increase(_data.totalLevelProgressIndex);
  }
  // Asked again after the increase, so winning the last level already leads to a random one. With
  // a maxLevelIndex of 9, winning level index 9 raises the total from 9 to 10, and 9 < 10 holds.
  if (IsRandomLevel()) {
    _data.currentLevelIndex = _random.NextInt(0, _data.maxLevelIndex + 1);
    Engine::Increase(_data.randomLevelsCompletedAmount);
  } else {
    _data.currentLevelIndex = _data.totalLevelProgressIndex;
    _data.randomLevelsCompletedAmount = 0;
  }
  DropRound();
  _data.levelAttemptAmount = 0;
  _data.lastCompletedLevelIndex = currentLevelIndex;
  Save();
}

void TriviaProgressDataProvider::SetTotalLevelProgressIndexAndSave(int index) {
  _data.currentLevelIndex = _data.totalLevelProgressIndex = index;
  Save();
}

void TriviaProgressDataProvider::ClearSavedProgressAndSave() {
  if (!_hasSavedProgress) return;
  DropRound();
  Save();
}

void TriviaProgressDataProvider::ClearAllData() {
  _data = {};
  _hasSavedProgress = false;
  // If the old text were remembered, a later save with equal content would be skipped and the file
  // would stay deleted.
  _savedText.clear();
  _storage.Delete(FileTriviaDataKey);
}

void TriviaProgressDataProvider::DropRound() {
  _data.levelSaveDelta = {};
  _hasSavedProgress = false;
}

void TriviaProgressDataProvider::Save() {
  // Before the file is read the record holds only defaults, which would overwrite the player's
  // progress.
  if (!_isInitialized) return;
  std::string text = Velmora::ToJson(_data);
  if (text == _savedText) return;
  _savedText = text;
  _storage.Write(FileTriviaDataKey, [text = std::move(text)](std::string& file) { file = text; });
}

}  // namespace Tilvane::Trivia
