#pragma once

#include <optional>
#include <string>
#include <vector>

#include "Features/Common/User/EventsData.h"

namespace Tilvane {

class EventsSettings;
class UserDataProvider;

// The player's progress in the seasonal event. Whatever changes the record saves it, unless noted otherwise.
class EventsPersistent {
 public:
  EventsPersistent(UserDataProvider& user, const EventsSettings& settings)
      : _user(user), _settings(settings) {}

  // --- Which event ---
  // Both are empty when the configuration no longer lists the event.
  std::string CurrentEventId() const { return IfListed(Data().currentEventId); }
  std::string LastEventId() const { return IfListed(Data().lastEventId); }
  bool IsLastEventCompleted() const { return Data().isLastEventCompleted && !LastEventId().empty(); }

  bool IsEventActive() const { return !Data().currentEventId.empty(); }
  bool IsEventActive(const std::string& eventId) const { return Data().currentEventId == eventId; }
  void SetActiveEvent(std::string eventId);  // forgets the last event
  void ClearActiveEvent();                   // makes it the last event and wipes its progress

  // --- What happens once ---
  bool NeedToShowPopupForCurrentEvent() const;
  bool NeedToShowPopupForLastEvent() const;
  bool HasShownTutorial() const { return Data().hasShownTutorial; }
  bool HasSendStartAnalytics() const { return Data().hasSentStartAnalytics; }
  void SetHasShownPopupForCurrentEvent() { Mark(Data().hasShownPopupForCurrentEvent); }
  void SetHasShownPopupForLastEvent() { Mark(Data().hasShownPopupForLastEvent); }
  void SetHasShownTutorial() { Mark(Data().hasShownTutorial); }
  void SetHasSendStartAnalytics() { Mark(Data().hasSentStartAnalytics); }

  // --- Levels ---
  const std::vector<float>& LevelsStatuses() const { return Data().LevelsStatuses(); }
  int LevelsStages(int level) const;  // which is the stage to play next
  bool IsLevelComplete(int level) const;
  int GetNumOfCompletedLevels() const;
  bool HasProgress() const;                       // a stage is begun or won
  void MarkLevelComplete(int level);              // does not save
  void IncrementStage(int level, int stagesNum);  // drops the won board; does not save

  const Record::LevelData* GetEventLevelData(int level, int stage) const;  // the saved board, if any
  void SetLevelData(int level, int stage);                                 // selects that board for play

  // --- Parts. Any levels count towards them. ---
  bool IsPartComplete(int part) const;
  int GetNumOfCompletedParts() const;
  bool IsEventFullyCompleted() const;
  int GetNumOfAcquiredHints() const;
  int CurrentEventPart() const { return Data().currentPart; }
  void SetCurrentEventPart(int part);

  const std::optional<Record::EventRewardData>& GetEventRewardData() const { return Data().eventRewardData; }
  void SetEventRewardData(std::optional<Record::EventRewardData> data);

  // --- Playing time ---
  int GetNumOfSecondsInEvent() const;
  int GetNumOfSecondsInPart(int part) const;
  void AddTimeSpent(int part, float seconds);

 private:
  Record::EventsData& Data() const;
  std::string IfListed(const std::string& eventId) const;
  void Mark(bool& flag);

  UserDataProvider& _user;
  const EventsSettings& _settings;
};

}  // namespace Tilvane
