/*
 * Keeps the player's place among the picture levels in the saved user data. Levels are played in
 * order by `levelId`, from 1; after the last one, `randomLevelId`, an index from 0, takes over.
 * TryGetLevelData repairs the place before using it, and IncrementLevel moves it on after a level.
 */
#include "Features/Modes/PictureLevels/PictureLevelService.h"

#include <algorithm>
#include <cmath>

#include "Features/Common/Localization/LocalizationGlobal.h"
#include "Features/Common/Logging/Logger.h"

namespace Tilvane {

bool PictureLevelService::PictureModeEnabled() const {
  return Settings().pictureModeEnabled && Settings().HasLocale(LocalizationGlobal::CurrentLocaleUpper());
}

bool PictureLevelService::PictureModeActive() const {
  return PictureModeEnabled() && _user.HasPassed(Settings().activateAfterLevel);
}

std::optional<LevelInfo> PictureLevelService::TryGetLevelData() {
  Velmora::ILogger& logger = Logger();
  // A failure while reading the levels is logged and answered like an empty list.
  try {
    const int count = _levels.LevelsCount();
    if (count == 0) {
      logger.Error("PictureLevelsContainer _sortedLevels is empty");
      return {};
    }
    CorrectStoredPlace(count);
    // The random level is stored as an index from 0.
    return _levels.GetLevelData(IsRandomLevel() ? Data().randomLevelId + 1 : LevelId());
  } catch (const std::exception& error) {
    logger.Error("PictureLevelsContentData GetSortedLevels {0}", error.what());
    return {};
  }
}

// New content may have fewer levels than the stored place needs.
void PictureLevelService::CorrectStoredPlace(int levelsCount) {
  Record::PictureLevelsData& data = Data();
  const bool isInList = data.isRandomLevel ? data.randomLevelId >= 0 && data.randomLevelId < levelsCount
                                           : data.levelId >= 1 && data.levelId <= levelsCount;
  if (isInList) return;
  // A place that is too high is kept: 60 with only 50 levels starts random play, and if the list
  // later grows past 60, IncrementLevel goes on to 61.
  data.levelId = std::max(data.levelId, 1);
  if (data.isRandomLevel || data.levelId > levelsCount) DrawRandomLevel(levelsCount);
  _user.Save();
}

// Never draws the first level, unless it is the only one.
void PictureLevelService::DrawRandomLevel(int levelsCount) {
  Data().isRandomLevel = true;
  Data().randomLevelId = levelsCount > 1 ? _random.NextInt(1, levelsCount) : 0;
}

void PictureLevelService::IncrementLevel() {
  Record::PictureLevelsData& data = Data();
  // With 50 levels, 49 moves on to 50, while 50 stays and draws a random level. The count is read
  // each time, so added levels end the random play.
  if (const int count = _levels.LevelsCount(); data.levelId < count) {
    data.isRandomLevel = false;
    ++data.levelId;
  } else {
    DrawRandomLevel(count);
  }
  data.levelData = std::make_shared<Record::LevelData>();
  _user.Save();
}

bool PictureLevelService::HasLevelProgress() const {
  const Record::PictureLevelsData& data = Data();
  // The last fraction of a second counts as run out: 0.4 floors to 0. The -1 for no limit floors
  // to -1 and doesn't.
  const bool isOutOfTime = IsTimerEnabled() && std::floor(data.savedTime) == 0;
  return data.levelData && data.levelData->HasLevelProgress() && !isOutOfTime;
}

void PictureLevelService::ResetLevelProgress() {
  std::shared_ptr<Record::LevelData>& level = Data().levelData;
  if (!level) return;
  // Must be read before the record is replaced, or the count would be lost.
  const int attempts = level->levelAttempt;
  level = std::make_shared<Record::LevelData>();
  level->levelAttempt = attempts;
  _user.Save();
}

void PictureLevelService::CompleteStartPopUp() {
  Data().requiredPictureLevelStartPopUp = false;
  _user.Save();
}

void PictureLevelService::CompleteTutorial() {
  Data().requiredTutorialPopup = false;
  _user.Save();
}

}  // namespace Tilvane
