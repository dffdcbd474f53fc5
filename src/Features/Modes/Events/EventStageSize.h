#pragma once

#include <utility>

#include "Features/Common/User/EventsData.h"

namespace Tilvane {

// The cells along one side of a part's picture. Each cell is a level.
enum class EventStageSize { Small = 3, Medium = 4, Large = 5 };

// The parts of a three-part event.
namespace EventEnumsExtensions {

constexpr int EventStageStartLevelIndex(EventStageSize size) {
  using Record::EventsData;
  switch (size) {
    case EventStageSize::Small: return 0;
    case EventStageSize::Medium: return EventsData::CountEventsLevelsFirstPicture;
    case EventStageSize::Large: break;
  }
  return EventsData::CountEventsLevelsFirstPicture + EventsData::CountEventsLevelsSecondPicture;
}

constexpr EventStageSize EventLevelIndexToStage(int eventLevelIndex) {
  using enum EventStageSize;
  if (eventLevelIndex < EventStageStartLevelIndex(Medium)) return Small;
  return eventLevelIndex < EventStageStartLevelIndex(Large) ? Medium : Large;
}

constexpr int EventStageToPictureIndex(EventStageSize size) {
  return std::to_underlying(size) - std::to_underlying(EventStageSize::Small);
}

}  // namespace EventEnumsExtensions

// The levels that uncover one picture.
struct EventPart {
  int firstLevelIndex = 0;
  EventStageSize size = EventStageSize::Large;

  constexpr int Side() const { return std::to_underlying(size); }
  constexpr int LevelCount() const { return Side() * Side(); }
  constexpr int LevelsToComplete() const { return firstLevelIndex + LevelCount(); }  // of the whole event
};

}  // namespace Tilvane
