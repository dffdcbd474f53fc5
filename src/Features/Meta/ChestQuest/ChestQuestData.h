#pragma once

#include <optional>
#include <string>
#include <vector>

#include "Engine/Core/Saturate.h"
#include "Features/Puzzle/Keys/ChestQuestKey.h"
#include "Modules/Clock/DateTime.h"

namespace Tilvane {

struct ChestQuestScheduleItem {
  std::string idTitle;
  Velmora::DateTime startDate;  // 00:00:00 of the first day
  Velmora::DateTime endDate;    // 23:59:59 of the last

  bool IsAvailable(const Velmora::DateTime& now) const { return startDate < now && now < endDate; }

  void Fields(auto& field) {
    field("id_title", idTitle);
    field("start_date", startDate);
    field("end_date", endDate);
  }
};

// What a quest asks for and pays. It is fixed when the quest starts.
struct ChestQuestTerms {
  int averageKeysCount = 0;  // the goal
  int levelsCount = 0;
  int hintsRewardCount = 0;
  int coins = 0;
};

struct LevelKeysData {
  std::string uuid;
  std::vector<ChestQuestKey> levelKeys;

  void Fields(auto& field) {
    field("level_uuid", uuid);
    field("level_keys", levelKeys);
  }
};

namespace Record {

struct ChestQuestData {
  int collectedKeysCount = 0;   // credited by won levels, and not yet banked
  int savedKeysCount = 0;       // banked: what popups and widgets show
  int averageKeysCount = 0;     // the goal
  int completeLevelsCount = 0;  // the index into distributedKeys
  int hintsAmount = 0;
  int currencyAmount = 0;
  bool requiredQuestStartPopup = false;
  bool requiredQuestLosePopup = false;  // of the previous quest
  bool requiredQuestPopup = false;      // this quest's chest is earned and has not paid
  bool requiredQuestWinPopup = false;   // the same for the previous quest
  std::optional<ChestQuestScheduleItem> currentQuestSchedule;
  Velmora::DateTime nextQuestStartDate;
  std::optional<LevelKeysData> levelKeysData;  // of the level in progress
  std::vector<int> distributedKeys;            // for each level of the quest
  Velmora::DateTime factStartDate;             // when the player saw the start popup
  std::optional<ChestQuestScheduleItem> previousQuestSchedule;
  int previousQuestHintsAmount = 0;

  bool IsQuestCompleted() const { return savedKeysCount >= averageKeysCount; }
  int FoundKeysCount() const { return Engine::AddSaturated(savedKeysCount, collectedKeysCount); }
  Velmora::DateTime EndDate() const {
    return currentQuestSchedule ? currentQuestSchedule->endDate : Velmora::DateTime();
  }

  void Fields(auto& field) {
    field("collected_keys_count", collectedKeysCount);
    field("saved_keys_count", savedKeysCount);
    field("average_keys_count", averageKeysCount);
    field("complete_levels_count", completeLevelsCount);
    field("hints_amount", hintsAmount);
    field("currency_amount", currencyAmount);
    field("required_quest_start_popup", requiredQuestStartPopup);
    field("required_quest_lose_popup", requiredQuestLosePopup);
    field("required_quest_popup", requiredQuestPopup);
    field("required_quest_win_popup", requiredQuestWinPopup);
    field("current_quest_schedule", currentQuestSchedule);
    field("next_quest_start_date", nextQuestStartDate);
    field("level_keys_data", levelKeysData);
    field("distributed_keys", distributedKeys);
    field("fact_start_date", factStartDate);
    field("previous_quest_schedule", previousQuestSchedule);
    field("previous_quest_hints_amount", previousQuestHintsAmount);
  }
};

}  // namespace Record

}  // namespace Tilvane
