#pragma once

#include <string>
#include <vector>

#include "Features/Puzzle/Keys/ChestQuestKey.h"

namespace Tilvane {

// The quest for a chest, as far as levels have to do with it.
class IChestQuestService {
 public:
  virtual ~IChestQuestService() = default;

  virtual int KeysAmountForLevel() const = 0;  // none while there is no quest to be played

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
