#pragma once

#include <string>

namespace Tilvane {

// The levels of the default sequence, numbered from 1.
class ILevelsConverterHandler {
 public:
  virtual ~ILevelsConverterHandler() = default;
  virtual int LevelsCount() = 0;
  virtual std::string GetLevelId(int levelNumber) = 0;
};

}  // namespace Tilvane
