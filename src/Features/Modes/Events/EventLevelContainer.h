#pragma once

#include <map>
#include <optional>
#include <string>
#include <vector>

#include "Features/Common/Content/LevelsContentSyncer.h"

namespace Tilvane {

// One level of an event.
struct EventLevelsData {
  int levelIndex = 0;
  std::vector<LevelInfo> stages;

  int StagesNum() const { return static_cast<int>(stages.size()); }
};

// The levels of the one event whose content is on the device, in the player's language.
class EventLevelContainer {
 public:
  explicit EventLevelContainer(EventsLevelsContentSyncer& syncer) : _syncer(syncer) {}

  // Takes up the syncer's content if it has changed: the downloaded levels, or else the shipped ones of that
  // event. Content that can't be read is logged, and then no event is loaded.
  void TryParseLevels(const std::string& eventId);

  const std::string& GetLoadedLevelEventId() const { return _content.eventId; }

  // By their index. Read on first use, so that the start of the game doesn't wait for it.
  const std::map<int, EventLevelsData>& LevelsData();

  // Chooses the level to play. It stays the loaded level when other content is parsed.
  bool TryLoadLevel(const std::string& eventId, int stage, int level);
  const EventLevelsData& GetLoadedLevel() const { return _loadedLevel; }

 private:
  using Levels = std::map<int, EventLevelsData>;
  struct Content {
    int revision = -1;  // of the syncer's content
    std::string eventId;
    std::optional<Levels> levels;  // once they have been needed
  };

  void ParseEventContentData(bool withLevels);
  Levels ReadLevels();

  EventsLevelsContentSyncer& _syncer;
  Content _content;
  EventLevelsData _loadedLevel;
};

}  // namespace Tilvane
