/*
 * Answers questions about the number of levels and their ids by asking the content syncer of the
 * default levels.
 */
#pragma once

#include "Features/Content/LevelsContentSyncer.h"
#include "Features/Level/LevelsConverterHandler.h"

namespace Tilvane {

// Tells the player's record which levels there are.
class DefaultLevels : public ILevelsConverterHandler {
 public:
  explicit DefaultLevels(DefaultLevelsContentSyncer& levels) : _levels(levels) {}

  int LevelsCount() override { return _levels.LevelsCount(); }
  std::string GetLevelId(int levelNumber) override { return _levels.GetLevelData(levelNumber).uuid; }

 private:
  // Not owned, so it must outlive this object.
  DefaultLevelsContentSyncer& _levels;
};

}  // namespace Tilvane
