/*
 * Finds the level behind the id and size lookups, replacing a number outside 1 to LevelsCount()
 * with 1.
 */
#include "Features/Common/Level/LevelsConverterHandler.h"

#include "Features/Common/Logging/Logger.h"

namespace Tilvane {

LevelInfo ILevelsConverterHandler::LevelOrFirst(int levelNumber) {
  if (levelNumber >= 1 && levelNumber <= LevelsCount()) return GetLevelData(levelNumber);
  Logger().Warning("Level with number {0} not found in library", levelNumber);
  return GetLevelData(1);
}

}  // namespace Tilvane
