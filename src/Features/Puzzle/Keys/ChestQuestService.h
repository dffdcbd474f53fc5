#pragma once

#include <string>
#include <vector>

#include "Features/Puzzle/Keys/ChestQuestKey.h"

namespace Tilvane {

// The part of the chest quest that levels use.
class IChestQuestService {
 public:
  virtual ~IChestQuestService() = default;

  virtual int KeysAmountForLevel() const = 0;  // 0 while no quest is active

  // Empty when another level has been played since.
  virtual std::vector<ChestQuestKey> GetSavedKeysData(const std::string& levelUuid) const = 0;
  virtual void SaveLevelData(const std::string& levelUuid, const std::vector<ChestQuestKey>& keys) = 0;
  virtual void LevelCompleted(int keys) = 0;
};

class ChestQuestServiceNull : public IChestQuestService {
 public:
  int KeysAmountForLevel() const override { return 0; }
  std::vector<ChestQuestKey> GetSavedKeysData(const std::string&) const override { return {}; }
  void SaveLevelData(const std::string&, const std::vector<ChestQuestKey>&) override {}
  void LevelCompleted(int) override {}
};

}  // namespace Tilvane
