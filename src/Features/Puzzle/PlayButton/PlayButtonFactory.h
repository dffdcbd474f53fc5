#pragma once

#include <optional>

#include "Features/Common/Config/ConfigProviders.h"
#include "Features/Common/Level/LevelInfo.h"
#include "Features/Common/Level/LevelType.h"
#include "Features/Puzzle/PlayButton/PlayButtonSetup.h"

namespace Tilvane {

class CipherWordsProvider;
class DeviceDataProvider;
class DoubleSidedTileService;
class ILevelsConverterHandler;
class UserDataProvider;

// Chooses the text of a play button and the badge that announces the kind of the next level.
class PlayButtonFactory {
 public:
  PlayButtonFactory(UserDataProvider& user, DeviceDataProvider& device,
                    const ApplicationDataConfigProvider& application, ILevelsConverterHandler& levels,
                    CipherWordsProvider& cipherWords, DoubleSidedTileService& doubleSidedTiles)
      : _user(user),
        _device(device),
        _application(application),
        _levels(levels),
        _cipherWords(cipherWords),
        _doubleSidedTiles(doubleSidedTiles) {}

  // For the main menu.
  PlayButtonSetupContainer CreatePlayButtonSetupContainer(bool hasLevelProgress) const;

  // For the win screen. `levelCompleted` is the index of the won stage for daily and event levels, and the
  // number of the next level for all others.
  PlayButtonSetupContainer GetPlayButtonSetupContainer(int levelCompleted,
                                                       const std::optional<LevelInfo>& nextLevelInfo,
                                                       LevelType levelType, bool isLastStage) const;

 private:
  LevelModificatorType DetermineLevelModificator(const std::optional<LevelInfo>& level) const;
  PlayButtonSetupContainer Setup(std::string text, LevelModificatorType badge) const;

  UserDataProvider& _user;
  DeviceDataProvider& _device;
  const ApplicationDataConfigProvider& _application;
  ILevelsConverterHandler& _levels;
  CipherWordsProvider& _cipherWords;
  DoubleSidedTileService& _doubleSidedTiles;
};

}  // namespace Tilvane
