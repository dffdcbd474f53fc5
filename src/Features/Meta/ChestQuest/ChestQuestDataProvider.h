#pragma once

#include "Engine/Core/Random.h"
#include "Features/Meta/ChestQuest/ChestQuestData.h"
#include "Modules/Storage/SavedRecord.h"

namespace Tilvane {

class ChestQuestAnalytics;
class ChestQuestSettings;

// Owns the quest's record, and moves it from one quest of the schedule to the next.
class ChestQuestDataProvider {
 public:
  ChestQuestDataProvider(Velmora::IStorage& storage, ChestQuestAnalytics& analytics, Engine::Random& random);

  void Initialize() { _data.Load(); }  // before any other call

  // Change it in place, then call SaveData.
  Record::ChestQuestData& ChestQuestData() { return *_data; }
  void SaveData() { _data.Save(); }

  // Deletes the file and starts a new record, which is not saved in this run.
  void ClearData() { _data.Clear(); }

  bool IsQuestAvailable();
  int KeysAmountForLevel();
  void SaveKeys();  // banks the collected keys

  // When the current quest is over: leaves its result for the popups, and starts the one whose dates have
  // come.
  void CheckActiveQuestInSchedule(const ChestQuestSettings& settings);

 private:
  void CheckPreviousQuestResult();
  void StartQuest(const ChestQuestScheduleItem& quest, const ChestQuestTerms& terms);

  Velmora::SavedRecord<Record::ChestQuestData> _data;
  ChestQuestAnalytics& _analytics;
  Engine::Random& _random;
};

}  // namespace Tilvane
