/*
 * Keeps the event's lists at the lengths that other code indexes by. The accessors call WholeLists
 * before they hand out a list, so a loaded or cleared list is repaired on first use.
 */
#include "Features/Common/User/EventsData.h"

#include "Engine/Core/Console.h"

namespace Tilvane::Record {

namespace {

template <class T>
void MakeWhole(std::vector<T>& list, const std::string& name) {
  constexpr std::size_t size = EventsData::CountEventsLevelsAllPictures;
  if (list.size() == size) return;
  // An empty list is normal for a new or cleared event, so it isn't logged.
  if (!list.empty()) {
    Engine::Console::Write(Engine::ConsoleLevel::Error, "EventsData had wrong count of " + name + ", " +
                                                            std::to_string(list.size()) + ", " +
                                                            std::to_string(size));
  }
  // Keeps what fits: 40 entries gain ten zeros, 60 lose the last ten.
  list.resize(size);
}

}  // namespace

EventsData& EventsData::WholeLists() {
  MakeWhole(_levelsStatuses, "levelsStatuses");
  MakeWhole(_levelsStages, "levelsStages");
  // A wrong length discards the times instead of padding them.
  if (_timeSpent.size() != 3) _timeSpent.assign(3, 0);
  return *this;
}

void EventsData::ClearEventsProgress() {
  hasShownPopupForCurrentEvent = false;
  hasSentStartAnalytics = false;
  currentPart = 0;
  eventLevels.clear();
  _levelsStatuses.clear();
  _levelsStages.clear();
  _timeSpent.clear();
  WholeLists();
}

}  // namespace Tilvane::Record
