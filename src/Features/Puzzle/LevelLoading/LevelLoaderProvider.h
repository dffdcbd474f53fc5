#pragma once

#include <memory>
#include <optional>
#include <string>

#include "Engine/Core/Random.h"
#include "Features/Common/Config/ConfigsProvider.h"
#include "Features/Common/Level/LevelsConverterHandler.h"
#include "Features/Common/User/UserDataProvider.h"
#include "Features/Puzzle/Board/BoardModel.h"
#include "Features/Puzzle/CipherWords/CipherWordsProvider.h"
#include "Features/Puzzle/DoubleSidedTiles/DoubleSidedTileService.h"
#include "Features/Puzzle/Keys/ChestQuestService.h"

namespace Tilvane {

class LevelLoaderProvider {
 public:
  LevelLoaderProvider(UserDataProvider& user, ILevelsConverterHandler& levels,
                      const IConfigsProvider& configs, DoubleSidedTileService& doubleSidedTiles,
                      CipherWordsProvider& cipherWords, IChestQuestService& chestQuest,
                      Engine::Random& random);

  // Each opens a level and selects it in the player's record: where it was left, or else laid out for its
  // next attempt. The board is saved after every move, and closed when the next one is opened.
  std::unique_ptr<BoardModel> LoadLevel(const LevelInfo& level);  // the next of the default sequence
  std::unique_ptr<BoardModel> LoadDailyLevel(const std::string& date, const LevelInfo& level);
  std::unique_ptr<BoardModel> LoadEventLevel(const LevelInfo& level, int number, int stage);
  std::unique_ptr<BoardModel> LoadPictureLevel(const LevelInfo& level);

  // Whether the last load resumed a saved board.
  bool IsResumed() const { return _isResumed; }

  // Whether a level of the default sequence has been begun and can go on.
  bool HasLevelProgressDefault() const;
  const std::string& CurrentLevelId() const { return _user.LevelData()->levelUniqId; }
  std::string GetCurrentLevelSize() const;  // of the default sequence's level to play next

  // Stores which of the last level's tile orders belongs to that attempt.
  void UpdateSeed(int seed);

 private:
  std::unique_ptr<BoardModel> Open(LevelInfo level, bool hasKeys = false);
  SpecialTiles GetSpecialTiles(const LevelInfo& level, bool hasKeys);
  void Save(const BoardModel& board);

  UserDataProvider& _user;
  ILevelsConverterHandler& _levels;
  const IConfigsProvider& _configs;
  DoubleSidedTileService& _doubleSidedTiles;
  CipherWordsProvider& _cipherWords;
  IChestQuestService& _chestQuest;
  Engine::Random& _random;
  std::optional<LevelInfo> _currentLevelInfo;
  bool _isResumed = false;
  Engine::Signal<> _opening;
  Engine::Connection _saving;
};

}  // namespace Tilvane
