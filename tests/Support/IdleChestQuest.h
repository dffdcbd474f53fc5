/*
 * Gives answers that agree with one another: no quest, an empty id, no keys. What it is told to
 * save is dropped, so a test that wants keys to come back must override both SaveLevelData and
 * GetSavedKeysData.
 */
#pragma once

#include "Features/Puzzle/Keys/ChestQuestService.h"

namespace Tilvane {

// No quest is running. Tests override what they need.
class IdleChestQuest : public IChestQuestService {
 public:
  bool IsQuestAvailable() const override { return false; }
  bool IsQuestActive() const override { return false; }
  std::string CurrentQuestId() const override { return {}; }
  void LevelStarted() override {}
  bool AreKeysAvailable() const override { return false; }
  int KeysAmountForLevel() const override { return 0; }
  std::vector<ChestQuestKey> GetSavedKeysData(const std::string&) const override { return {}; }
  void SaveLevelData(const std::string&, const std::vector<ChestQuestKey>&) override {}
  void LevelCompleted(int) override {}
  int LastCollectedKeysCount() const override { return 0; }
  void ClearData() override {}
};

}  // namespace Tilvane
