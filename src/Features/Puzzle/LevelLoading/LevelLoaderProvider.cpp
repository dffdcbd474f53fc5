/*
 * Opens levels of each kind as boards and keeps their progress saved. Each Load method first
 * selects the record of its kind and then calls Open, which lays the level out, takes up the saved
 * state if it still fits, and builds the board with its special tiles. From then on each change of
 * the board leads to Save. _isResumed carries the outcome from Open to GetSpecialTiles, and
 * _currentLevelInfo keeps the opened level for UpdateSeed.
 */
#include "Features/Puzzle/LevelLoading/LevelLoaderProvider.h"

#include "Features/Common/Level/GameFieldSettings.h"
#include "Features/Puzzle/LevelLoading/LevelLayout.h"
#include "Features/Puzzle/LevelLoading/SavedBoard.h"

namespace Tilvane {

using Record::LevelData;

namespace {

// Everything else is as the level is today.
void TakeUp(const LevelData& left, LevelData& level) {
  // The limits are carried over with the time passed, so a resumed level keeps the time limit it
  // was left with.
  level.tileData = left.tileData;
  level.completedCategoryCountWithoutExtra = left.completedCategoryCountWithoutExtra;
  level.sessionLevelTime = left.sessionLevelTime;
  level.limitationTimePassed = left.limitationTimePassed;
  level.limitationTimeLimitInitial = left.limitationTimeLimitInitial;
  level.limitationTimeLimit = left.limitationTimeLimit;
  level.categoriesAvailableInitially = left.categoriesAvailableInitially;
  level.hintedCategories = left.hintedCategories;
}

}  // namespace

LevelLoaderProvider::LevelLoaderProvider(UserDataProvider& user, ILevelsConverterHandler& levels,
                                         const IConfigsProvider& configs,
                                         DoubleSidedTileService& doubleSidedTiles,
                                         CipherWordsProvider& cipherWords, IChestQuestService& chestQuest,
                                         Engine::Random& random)
    : _user(user),
      _levels(levels),
      _configs(configs),
      _doubleSidedTiles(doubleSidedTiles),
      _cipherWords(cipherWords),
      _chestQuest(chestQuest),
      _random(random) {}

std::unique_ptr<BoardModel> LevelLoaderProvider::LoadLevel(const LevelInfo& level) {
  // The selection must come first, as Open works on whichever record is selected. Only this kind
  // of level asks for keys explicitly.
  _user.SelectDefaultLevelData();
  return Open(level, true);
}

std::unique_ptr<BoardModel> LevelLoaderProvider::LoadDailyLevel(const std::string& date,
                                                                const LevelInfo& level) {
  _user.SelectDailyLevelData(date);
  return Open(level);
}

std::unique_ptr<BoardModel> LevelLoaderProvider::LoadEventLevel(const LevelInfo& level, int number,
                                                                int stage) {
  _user.SelectEventLevelData(number, stage);
  return Open(level);
}

std::unique_ptr<BoardModel> LevelLoaderProvider::LoadPictureLevel(const LevelInfo& level) {
  _user.SelectPictureLevelData();
  return Open(level);
}

bool LevelLoaderProvider::HasLevelProgressDefault() const {
  const std::shared_ptr<LevelData>& level = _user.UserData().defaultLevelData;
  // There may be no record yet, which counts as no progress.
  return level && level->HasLevelProgress();
}

std::string LevelLoaderProvider::GetCurrentLevelSize() const {
  return _levels.GetLevelSize(_user.LevelNumInMap());
}

void LevelLoaderProvider::UpdateSeed(int seed) {
  // With a level opened, the stored number is what ApplySequence returns for the seed; before
  // that, it is the seed itself. The board already laid out is not changed.
  _user.LevelData()->levelSeedNum = _currentLevelInfo ? _currentLevelInfo->ApplySequence(seed) : seed;
  _user.Save();
}

// Takes its own copy of the level, because LayOut reorders it and the result is kept in
// _currentLevelInfo.
std::unique_ptr<BoardModel> LevelLoaderProvider::Open(LevelInfo level, bool hasKeys) {
  // Closes the board opened before, which was tied to this signal by CloseOn, before any record is
  // replaced.
  _opening();
  const std::shared_ptr<LevelData> data = _user.LevelData();
  LevelData laidOut = LayOut(level, data->levelAttempt);
  // Compares the saved record with a fresh layout of the same attempt, so LayOut has to run even
  // for a level that is resumed.
  _isResumed = CanBeResumed(*data, laidOut, level.pictureCategoryCells);
  if (_isResumed) {
    TakeUp(*data, laidOut);
  } else {
    const bool isTimed = _configs.GetConfig().data.configs.timer.isEnabled &&
                         GetLevelMechanic(level.specialMechanic) == LevelMechanicType::Timer;
    // Both limits are 0 unless the timer is switched on in the configuration and is also this
    // level's mechanic.
    laidOut.limitationTimeLimitInitial = laidOut.limitationTimeLimit =
        isTimed ? static_cast<float>(level.limitation) : 0;
    _user.UserData().levelTime = 0;
  }
  // Must follow TakeUp, which still needs the saved state, and precede GetSpecialTiles, which
  // reads the new one from the user's record.
  _user.SetNewLevelData(std::move(laidOut));
  auto board =
      std::make_unique<BoardModel>(data, level.pictureCategoryCells, GetSpecialTiles(level, hasKeys));
  _currentLevelInfo = std::move(level);
  board->CloseOn(_opening);
  // The captured reference stays valid when the board is returned, since only the pointer moves
  // and not the board.
  _saving = board->Changed.Subscribe([this, &board = *board] { Save(board); });
  // Saves at once, so the layout and special tiles are kept even if the player leaves without a
  // move.
  Save(*board);
  return board;
}

SpecialTiles LevelLoaderProvider::GetSpecialTiles(const LevelInfo& level, bool hasKeys) {
  const LevelData& data = *_user.LevelData();
  SpecialTiles special;
  // Cipher words and two-sided tiles exclude each other, and picture levels have neither.
  if (!level.pictureLevel && (level.anagram || level.blanks)) {
    special.cipherWords = _cipherWords.GetCipherWordsForCurrentLevel(level);
  } else if (!level.pictureLevel && level.doubleSided && !level.hardLevel && _doubleSidedTiles.Enabled()) {
    const GameFieldSettings& size = GetGameFieldSettings(data.size);
    if (_isResumed) special.doubleSided = _doubleSidedTiles.GetSavedDoubleSidedData(level.uuid);
    // Saved tiles are used only for a resumed level and only if they fit its board; otherwise new
    // ones are drawn.
    if (special.doubleSided.empty() || !FitsBoard(special.doubleSided, data.tileData, size)) {
      special.doubleSided = SelectRandomTiles(data.tileData, size, level.doubleSidedTiles, _random);
    }
  }
  // Called even for levels without keys, and before the question whether keys are available.
  _chestQuest.LevelStarted();
  if (hasKeys && _chestQuest.AreKeysAvailable()) {
    // Until a category is complete the keys can be placed anew, since the same tiles and two-sided
    // words give the same keys. After that only the saved ones tell which were collected. The
    // two-sided tiles must be settled by now, as keys avoid them.
    special.keys = data.CompletedTotalCategoryCount() > 0
                       ? _chestQuest.GetSavedKeysData(level.uuid)
                       : CreateNewKeys(data.tileData, special.doubleSided, _chestQuest.KeysAmountForLevel());
  }
  return special;
}

void LevelLoaderProvider::Save(const BoardModel& board) {
  const std::string& uuid = board.Level().levelUniqId;
  const SpecialTiles& special = board.Specials();
  _user.Save();
  // Stored under the record's levelUniqId, while GetSpecialTiles looks them up by the level's
  // uuid.
  if (!special.doubleSided.empty()) _doubleSidedTiles.SaveDoubleSidedData(uuid, special.doubleSided);
  // Once the level is complete, its keys are no longer written.
  if (!special.keys.empty() && !board.IsLevelComplete()) _chestQuest.SaveLevelData(uuid, special.keys);
}

}  // namespace Tilvane
