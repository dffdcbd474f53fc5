/*
 * Splits what a level needs into Device, which outlives a run, and LevelServices, which is one
 * run. To test a restart, build a second LevelServices on the same Device: saved data and quest
 * keys are still there, while the services start afresh and load them again.
 */
#pragma once

#include <string>
#include <vector>

#include "Engine/Async/TaskScope.h"
#include "Features/Common/Localization/LocalizationGlobal.h"
#include "Features/Puzzle/LevelLoading/LevelLoaderProvider.h"
#include "Support/FixedConfigs.h"
#include "Support/IdleChestQuest.h"
#include "Support/MemoryStorage.h"
#include "Support/ShippedAssets.h"

namespace Tilvane {

// The state that survives a restart of the game.
struct Device {
  MemoryStorage storage;
  FixedConfigs configs;

  struct : ILevelsConverterHandler {
    int LevelsCount() override { return 100; }
    LevelInfo GetLevelData(int) override { return {}; }
  } levels;

  // A quest with two keys in every level.
  struct : IdleChestQuest {
    bool AreKeysAvailable() const override { return true; }
    int KeysAmountForLevel() const override { return 2; }
    std::vector<ChestQuestKey> GetSavedKeysData(const std::string&) const override { return keys; }
    void SaveLevelData(const std::string&, const std::vector<ChestQuestKey>& levelKeys) override {
      keys = levelKeys;
    }
    void LevelCompleted(int count) override { collected += count; }

    // The keys saved last, for whichever level. Both methods ignore their string argument, so
    // saving a second level's keys replaces the first's.
    std::vector<ChestQuestKey> keys;
    int collected = 0;
  } quest;
};

// The services that levels need, for one run of the game.
struct LevelServices {
  explicit LevelServices(Device& device)
      : users(device.storage, device.levels, device.configs, random),
        doubleSidedTiles(device.storage, device.configs),
        anagrams{device.configs},
        blanks{device.configs},
        cipherWords(catalog, anagrams, blanks, users),
        loader(users, device.levels, device.configs, doubleSidedTiles, cipherWords, device.quest, random) {
    LocalizationGlobal::UpdateLocale({"en"});
    scope.Start(users.Initialize());
    scope.Start(doubleSidedTiles.Initialize());
  }

  // The order of these members matters, since they are constructed from top to bottom: random and
  // catalog come before the services that receive them, and loader follows all it is given. The
  // scope is last and so destroyed first, before the services whose Initialize it has started.
  Engine::Random random;
  Engine::Catalog catalog{ShippedAssets()};
  UserDataProvider users;
  DoubleSidedTileService doubleSidedTiles;
  AnagramConfigProvider anagrams;
  BlanksConfigProvider blanks;
  CipherWordsProvider cipherWords;
  LevelLoaderProvider loader;
  Engine::TaskScope scope;
};

}  // namespace Tilvane
