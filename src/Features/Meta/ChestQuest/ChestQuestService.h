#pragma once

#include <optional>

#include "Engine/Async/TaskScope.h"
#include "Features/Meta/ChestQuest/ChestQuestData.h"
#include "Features/Meta/ChestQuest/ChestQuestWidgetData.h"
#include "Features/Puzzle/Keys/ChestQuestService.h"
#include "Modules/StartUp/BootstrapInitialize.h"

namespace Engine {
class Catalog;
class Loop;
}  // namespace Engine

namespace Tilvane {

class ChestQuestAnalytics;
class ChestQuestDataProvider;
class ChestQuestSettings;
class CurrencyService;
class UserDataProvider;

// The chest quest's rules. ChestQuestPresenter shows its popups.
class ChestQuestService : public IChestQuestService, public Velmora::IBootstrapInitialize {
 public:
  ChestQuestService(ChestQuestDataProvider& provider, const ChestQuestSettings& settings,
                    ChestQuestAnalytics& analytics, UserDataProvider& user, CurrencyService& coins,
                    const Engine::Catalog& catalog, Engine::Loop& loop)
      : _provider(provider),
        _settings(settings),
        _analytics(analytics),
        _user(user),
        _coins(coins),
        _catalog(catalog),
        _loop(loop) {}

  Engine::Task<> Initialize() override;
  void ClearData() override;

  // --- The quest ---
  bool IsEnabled() const;
  bool IsQuestAvailable() const override;
  bool IsQuestActive() const override;
  std::string CurrentQuestId() const override;
  const Record::ChestQuestData& Data() const;
  std::optional<ChestQuestWidgetData> WidgetData() const;  // empty while there is no widget

  // Does nothing while the feature is off.
  void CheckActiveQuestInSchedule();

  // When the running quest ends or the next one starts; a day from now if neither is known.
  Velmora::DateTime NextChangeDate() const;

  // --- Levels ---
  void LevelStarted() override { _lastCollectedKeysCount = 0; }
  bool AreKeysAvailable() const override;
  int KeysAmountForLevel() const override;
  std::vector<ChestQuestKey> GetSavedKeysData(const std::string& levelUuid) const override;
  void SaveLevelData(const std::string& levelUuid, const std::vector<ChestQuestKey>& keys) override;
  void LevelCompleted(int keys) override;
  int LastCollectedKeysCount() const override { return _lastCollectedKeysCount; }

  // --- Popups ---
  void SaveKeys();
  void MarkStartPopupShown();
  void MarkLosePopupShown();  // and reports the lost quest

  struct Chest {
    int hints = 0;
    int coins = 0;
  };
  Chest ChestOf(bool isPreviousResult) const;

  // Pays that quest's chest if it is due, and returns what it has paid.
  std::optional<Chest> OpenChest(bool isPreviousResult);

 private:
  Engine::Task<> CheckWhenCoinsAreReady();

  ChestQuestDataProvider& _provider;
  const ChestQuestSettings& _settings;
  ChestQuestAnalytics& _analytics;
  UserDataProvider& _user;
  CurrencyService& _coins;
  const Engine::Catalog& _catalog;
  Engine::Loop& _loop;
  int _lastCollectedKeysCount = 0;
  Engine::TaskScope _work;
};

}  // namespace Tilvane
