/*
 * Reads and writes the seasonal event's part of the user's data; nothing is cached here, so each
 * call sees the current record. A level has a count of won stages and a status from 0 to 1, where
 * 1 means complete. Parts have no stored state: they are derived from the number of complete
 * levels and the configured thresholds. Ending an event moves its id and outcome to the last event
 * before the progress is wiped.
 */
#include "Features/Modes/Events/EventsPersistent.h"

#include <algorithm>
#include <cmath>

#include "Engine/Core/Saturate.h"
#include "Features/Common/Logging/Logger.h"
#include "Features/Common/User/UserDataProvider.h"
#include "Features/Modes/Events/EventsSettings.h"

namespace Tilvane {

namespace {

// The size is taken as a signed number, so a negative index compares correctly.
bool HasIndex(const auto& list, int index) { return index >= 0 && index < std::ssize(list); }

}  // namespace

Record::EventsData& EventsPersistent::Data() const { return _user.UserData().eventsData; }

std::string EventsPersistent::IfListed(const std::string& eventId) const {
  return _settings.DoesEventExist(eventId) ? eventId : "";
}

// The flag must be a reference into the user's data, as a copy would be set but not saved.
void EventsPersistent::Mark(bool& flag) {
  flag = true;
  _user.Save();
}

void EventsPersistent::SetActiveEvent(std::string eventId) {
  // With no event active this stores an empty last id, which is how the earlier event is
  // forgotten. The new id is passed by value, so clearing the record can't change it.
  ClearActiveEvent();
  Data().currentEventId = std::move(eventId);
  _user.Save();
}

void EventsPersistent::ClearActiveEvent() {
  Record::EventsData& data = Data();
  // The id and the outcome are derived from the current id and the progress, so they must be read
  // before both are cleared. An event that is no longer listed leaves an empty last id, and so no
  // popup about its end.
  data.lastEventId = CurrentEventId();
  data.isLastEventCompleted = IsEventFullyCompleted();
  data.hasShownPopupForLastEvent = false;
  data.currentEventId.clear();
  data.ClearEventsProgress();
  _user.Save();
}

bool EventsPersistent::NeedToShowPopupForCurrentEvent() const {
  return !Data().hasShownPopupForCurrentEvent && !CurrentEventId().empty();
}

bool EventsPersistent::NeedToShowPopupForLastEvent() const {
  // A completed event gets no popup about its end.
  return !Data().hasShownPopupForLastEvent && !Data().isLastEventCompleted && !LastEventId().empty();
}

// --- Levels ---

int EventsPersistent::LevelsStages(int level) const {
  const std::vector<int>& stages = Data().LevelsStages();
  // A level the record has no place for counts as one with no stage won.
  return HasIndex(stages, level) ? stages[level] : 0;
}

bool EventsPersistent::IsLevelComplete(int level) const {
  return HasIndex(LevelsStatuses(), level) && LevelsStatuses()[level] >= 1;
}

int EventsPersistent::GetNumOfCompletedLevels() const {
  return static_cast<int>(std::ranges::count_if(LevelsStatuses(), [](float status) { return status >= 1; }));
}

bool EventsPersistent::HasProgress() const {
  // A saved board counts even before its first stage is won, so an event with a level just begun
  // isn't taken for unplayed.
  return !Data().eventLevels.empty() ||
         std::ranges::any_of(LevelsStatuses(), [](float status) { return status > 0; });
}

// An unknown level throws std::out_of_range here, while IncrementStage logs it and returns.
void EventsPersistent::MarkLevelComplete(int level) { Data().LevelsStatuses().at(level) = 1; }

void EventsPersistent::IncrementStage(int level, int stagesNum) {
  std::vector<int>& stages = Data().LevelsStages();
  if (!HasIndex(stages, level)) {
    return Logger().Error("EventsPersistent can't find level stage save place for {0}, {1}", level,
                          static_cast<int>(stages.size()));
  }
  Engine::Increase(stages[level]);
  // With 4 stages, the second win gives 0.5 and the fourth gives 1. The 1 is written outright, so
  // more wins than stages, say 5 of 4, don't give 1.25. Only the list of stages was checked for
  // the index, so both lists must have the same length.
  Data().LevelsStatuses()[level] =
      stages[level] >= stagesNum ? 1 : static_cast<float>(stages[level]) / static_cast<float>(stagesNum);
  Data().eventLevels.erase(level);
}

// Null also when the saved board belongs to another stage. The pointer leads into the record and
// is invalid once IncrementStage or the end of the event drops the board.
const Record::LevelData* EventsPersistent::GetEventLevelData(int level, int stage) const {
  const auto saved = Data().eventLevels.find(level);
  const bool isSaved = saved != Data().eventLevels.end() && saved->second.stage == stage;
  return isSaved ? saved->second.levelData.get() : nullptr;
}

void EventsPersistent::SetLevelData(int level, int stage) { _user.SelectEventLevelData(level, stage); }

// --- Parts ---

bool EventsPersistent::IsPartComplete(int part) const {
  const std::string eventId = CurrentEventId();
  if (eventId.empty()) return false;
  const auto parts = _settings.GetParts(eventId);
  // An event with a single part accepts any index, so a part number left from elsewhere does no
  // harm.
  if (parts.size() == 1) part = 0;
  if (HasIndex(parts, part)) return GetNumOfCompletedLevels() >= parts[part].LevelsToComplete();
  Logger().Error("EventsPersistent IsPartComplete invalid part {0}", part);
  return false;
}

int EventsPersistent::GetNumOfCompletedParts() const {
  const std::string eventId = CurrentEventId();
  if (eventId.empty()) return 0;
  const int levels = GetNumOfCompletedLevels();
  // Each threshold is compared with the total of complete levels, not with those won since the
  // part before. With thresholds of 3, 6 and 9, 7 levels complete 2 parts.
  return static_cast<int>(std::ranges::count_if(
      _settings.GetParts(eventId), [&](const EventPart& part) { return levels >= part.LevelsToComplete(); }));
}

bool EventsPersistent::IsEventFullyCompleted() const {
  return GetNumOfCompletedParts() == _settings.GetPartsNum(CurrentEventId());
}

int EventsPersistent::GetNumOfAcquiredHints() const {
  const std::string eventId = CurrentEventId();
  const int parts = GetNumOfCompletedParts();
  int hints = 0;
  // Takes the completed parts to be the first ones, which holds as long as the thresholds don't
  // fall from part to part.
  for (int part = 0; part < parts; ++part) {
    Engine::Increase(hints, _settings.GetEventPartHints(eventId, part));
  }
  return hints;
}

void EventsPersistent::SetCurrentEventPart(int part) {
  Data().currentPart = part;
  _user.Save();
}

void EventsPersistent::SetEventRewardData(std::optional<Record::EventRewardData> data) {
  // An empty optional removes the stored reward.
  Data().eventRewardData = std::move(data);
  _user.Save();
}

// --- Playing time ---

int EventsPersistent::GetNumOfSecondsInEvent() const {
  int seconds = 0;
  for (int part = 0; HasIndex(Data().TimeSpent(), part); ++part) {
    // Adds up the rounded parts so that the total agrees with the single reports: two parts of
    // 10.4 seconds give 20, not 21.
    Engine::Increase(seconds, GetNumOfSecondsInPart(part));
  }
  return seconds;
}

int EventsPersistent::GetNumOfSecondsInPart(int part) const {
  const std::vector<float>& times = Data().TimeSpent();
  return HasIndex(times, part) ? static_cast<int>(std::lrint(times[part])) : 0;
}

void EventsPersistent::AddTimeSpent(int part, float seconds) {
  std::vector<float>& times = Data().TimeSpent();
  if (!HasIndex(times, part)) return;
  // Kept as a fraction, since rounding each short stretch would add up to an error. An unknown
  // part is dropped without a save.
  times[part] += seconds;
  _user.Save();
}

}  // namespace Tilvane
