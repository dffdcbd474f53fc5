#pragma once

#include "Features/Common/Level/LevelInfo.h"

namespace Tilvane {

// The levels of the default sequence, numbered from 1.
class ILevelsConverterHandler {
 public:
  virtual ~ILevelsConverterHandler() = default;
  virtual int LevelsCount() = 0;

  // A number past the end gives the last level. Throws when there are no levels.
  virtual LevelInfo GetLevelData(int levelNumber) = 0;

  // For a number outside the sequence these log a warning and answer for the first level.
  std::string GetLevelId(int levelNumber) { return LevelOrFirst(levelNumber).uuid; }
  std::string GetLevelSize(int levelNumber) { return LevelOrFirst(levelNumber).size; }

 private:
  LevelInfo LevelOrFirst(int levelNumber);
};

}  // namespace Tilvane
