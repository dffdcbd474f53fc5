#pragma once

#include <string>
#include <vector>

#include "Features/Puzzle/Keys/ChestQuestKey.h"

namespace Tilvane {

// The chest quest as levels and other features see it. The quest itself is in Meta/ChestQuest.
class IChestQuestService {
 public:
  virtual ~IChestQuestService() = default;

  virtual bool IsQuestAvailable() const = 0;  // switched on for the player, and within its dates
  virtual bool IsQuestActive() const = 0;     // available, and its chest is still shut
  virtual std::string CurrentQuestId() const = 0;

  // Called when a level of any type is laid out. Resets LastCollectedKeysCount.
  virtual void LevelStarted() = 0;
  virtual bool AreKeysAvailable() const = 0;  // for an ordinary level that is laid out now
  virtual int KeysAmountForLevel() const = 0;

  // Empty when another level has been played since.
  virtual std::vector<ChestQuestKey> GetSavedKeysData(const std::string& levelUuid) const = 0;
  virtual void SaveLevelData(const std::string& levelUuid, const std::vector<ChestQuestKey>& keys) = 0;
  virtual void LevelCompleted(int keys) = 0;
  virtual int LastCollectedKeysCount() const = 0;

  // Deletes the quest's file, which is not written again in this run.
  virtual void ClearData() = 0;
};

}  // namespace Tilvane
