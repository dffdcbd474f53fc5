/*
 * Builds what a play button shows from the player's record, the level and the feature settings.
 * Both public methods pick a text first, with random levels handled ahead of all others, then ask
 * DetermineLevelModificator for the kind and hand both to Setup. The menu path fetches the level
 * itself by its number, while the win screen path is given the next level, which may be absent.
 */
#include "Features/Puzzle/PlayButton/PlayButtonFactory.h"

#include "Features/Common/Device/DeviceDataProvider.h"
#include "Features/Common/Localization/LocalizationExtensions.h"
#include "Features/Common/User/UserDataProvider.h"
#include "Features/Puzzle/CipherWords/CipherWordsProvider.h"
#include "Features/Puzzle/DoubleSidedTiles/DoubleSidedTileService.h"

namespace Tilvane {

namespace {

std::string GetNextLevelButtonText(int levelCompleted, LevelType levelType, bool isLastStage) {
  // For these types the number is already the next level's, and isLastStage plays no part.
  if (levelType != LevelType::Daily && levelType != LevelType::Events) {
    return GetLocalizedString("NextLevelN", levelCompleted);
  }
  // Turns the index of the won stage into the next stage's number: 0 becomes 2.
  return isLastStage ? GetLocalizedString("MainMenu")
                     : GetLocalizedString("DC_NextStage", levelCompleted + 2);
}

}  // namespace

PlayButtonSetupContainer PlayButtonFactory::CreatePlayButtonSetupContainer(bool hasLevelProgress) const {
  const int level = _user.LevelNumInMap();
  if (_user.IsRandomLevel()) {
    return Setup(GetLocalizedString(hasLevelProgress ? "ContinueRandomLevel" : "PlayRandomLevel"),
                 LevelModificatorType::Random);
  }
  return Setup(GetLocalizedString(hasLevelProgress ? "ContinueLevel" : "PlayLevel", level),
               DetermineLevelModificator(_levels.GetLevelData(level)));
}

PlayButtonSetupContainer PlayButtonFactory::GetPlayButtonSetupContainer(
    int levelCompleted, const std::optional<LevelInfo>& nextLevelInfo, LevelType levelType,
    bool isLastStage) const {
  // The two sequences keep separate random flags, and nextLevelInfo is ignored once one applies.
  if ((levelType == LevelType::Default && _user.IsRandomLevel()) ||
      (levelType == LevelType::Picture && _user.UserData().pictureLevelsData.isRandomLevel)) {
    return Setup(GetLocalizedString("PlayRandomLevel"), LevelModificatorType::Random);
  }
  return Setup(GetNextLevelButtonText(levelCompleted, levelType, isLastStage),
               DetermineLevelModificator(nextLevelInfo));
}

LevelModificatorType PlayButtonFactory::DetermineLevelModificator(
    const std::optional<LevelInfo>& level) const {
  using enum LevelModificatorType;
  // The first kind that applies wins. A hard anagram level shows Hard, or Anagram when hard levels
  // are switched off and anagrams are on.
  if (!level) return Default;
  if (level->pictureLevel) return Picture;
  if (level->hardLevel && _application.Config().hardLevelsEnabled) return Hard;
  if (level->anagram && _cipherWords.GetSettingsFor(CipherWordsType::Anagram).isEnabled) return Anagram;
  if (level->blanks && _cipherWords.GetSettingsFor(CipherWordsType::Blanks).isEnabled) return Blank;
  const bool hasDoubleSidedTiles = level->doubleSided && !level->doubleSidedTiles.empty();
  if (hasDoubleSidedTiles && _doubleSidedTiles.ButtonLabelEnabled() && !level->textLevel) return DoubleSided;
  return Default;
}

PlayButtonSetupContainer PlayButtonFactory::Setup(std::string text, LevelModificatorType badge) const {
  // Random keeps its type but, like Default, shows no badge.
  return {.levelModificatorType = badge,
          .appearanceType = _device.DeviceData().appearanceData.currentAppearance,
          .hasModificator = badge != LevelModificatorType::Default && badge != LevelModificatorType::Random,
          .playLevelText = std::move(text)};
}

}  // namespace Tilvane
