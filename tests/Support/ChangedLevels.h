#pragma once

#include "Engine/Container/Container.h"
#include "Features/Common/Content/LevelsContentSyncer.h"

namespace Tilvane {

// The shipped levels, changed into a kind that only a server sends.
//   LevelPlayer player(5, {.install = ChangedLevels<MakeTextLevel>::Install});
template <void (*Change)(LevelInfo&)>
class ChangedLevels : public ILevelsConverterHandler {
 public:
  explicit ChangedLevels(DefaultLevelsContentSyncer& shipped) : _shipped(shipped) {}

  static void Install(Engine::ContainerBuilder& builder) {
    builder.Replace<ILevelsConverterHandler, ChangedLevels>();
  }

  int LevelsCount() override { return _shipped.LevelsCount(); }
  LevelInfo GetLevelData(int number) override {
    LevelInfo level = _shipped.GetLevelData(number);
    Change(level);
    return level;
  }

 private:
  DefaultLevelsContentSyncer& _shipped;
};

}  // namespace Tilvane
