#pragma once

#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "Features/Common/User/LevelData.h"

namespace Tilvane::Record {

struct EventRewardData {
  std::string eventId;
  int partIndex = 0;

  void Fields(auto& field) {
    field("EventId", eventId);
    field("PartIndex", partIndex);
  }
};

struct EventLevelElement {
  int level = 0;
  int stage = 0;
  std::shared_ptr<LevelData> levelData;

  void Fields(auto& field) {
    field("Level", level);
    field("Stage", stage);
    field("LevelData", levelData);
  }
};

// The seasonal event: three pictures of 9, 16 and 25 levels.
class EventsData {
 public:
  static constexpr int CountEventsLevelsFirstPicture = 9;
  static constexpr int CountEventsLevelsSecondPicture = 16;
  static constexpr int CountEventsLevelsThirdPicture = 25;
  static constexpr int CountEventsLevelsAllPictures = 50;

  std::string currentEventId;
  std::string lastEventId;
  bool isLastEventCompleted = false;
  bool hasShownPopupForCurrentEvent = false;
  bool hasShownPopupForLastEvent = false;
  bool hasShownTutorial = false;
  bool hasSentStartAnalytics = false;
  int currentPart = 0;
  std::optional<EventRewardData> eventRewardData;  // still to be collected
  std::map<int, EventLevelElement> eventLevels;    // in progress

  // One entry a level: the share of its stages that is done, and their number.
  std::vector<float>& LevelsStatuses() { return WholeLists()._levelsStatuses; }
  std::vector<int>& LevelsStages() { return WholeLists()._levelsStages; }
  // Seconds in each of the three parts.
  std::vector<float>& TimeSpent() { return WholeLists()._timeSpent; }

  void ClearEventsProgress();

  void Fields(auto& field) {
    field.OrNull("current_event_id", currentEventId);
    field.OrNull("last_event_id", lastEventId);
    field("is_last_event_completed", isLastEventCompleted);
    field("has_shown_popup_for_current_event", hasShownPopupForCurrentEvent);
    field("has_shown_popup_for_last_event", hasShownPopupForLastEvent);
    field("has_shown_tutorial", hasShownTutorial);
    field("has_sent_start_analytics", hasSentStartAnalytics);
    field("current_part", currentPart);
    field("event_reward_data", eventRewardData);
    field("levels_statuses", _levelsStatuses);
    field("levels_stages", _levelsStages);
    field("time_spent", _timeSpent);
    field("event_levels_data", eventLevels);
  }

 private:
  // Resizes the lists, since a file may hold any length.
  EventsData& WholeLists();

  std::vector<float> _levelsStatuses;
  std::vector<int> _levelsStages;
  std::vector<float> _timeSpent;
};

}  // namespace Tilvane::Record
