#include "Features/Common/Level/LevelsConverterHandler.h"

#include "Modules/Logging/LogManager.h"

namespace Tilvane {

LevelInfo ILevelsConverterHandler::LevelOrFirst(int levelNumber) {
  if (levelNumber >= 1 && levelNumber <= LevelsCount()) return GetLevelData(levelNumber);
  Velmora::LogWrapperManager::GetLogger().Warning("Level with number {0} not found in library", levelNumber);
  return GetLevelData(1);
}

}  // namespace Tilvane
