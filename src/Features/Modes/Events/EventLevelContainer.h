#pragma once

#include <map>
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
  // event. Content that can't be read is logged and leaves the previous levels in place.
  void TryParseLevels(const std::string& eventId);

  const std::string& GetLoadedLevelEventId() const { return _eventId; }  // empty before the first parse

  // By their index. Parsed on first use, so that the start of the game doesn't wait for it.
  const std::map<int, EventLevelsData>& LevelsData();

  // Chooses the level to play. It stays the loaded level when other content is parsed.
  bool TryLoadLevel(const std::string& eventId, int stage, int level);
  const EventLevelsData& GetLoadedLevel() const { return _loadedLevel; }

 private:
  std::vector<LevelInfo> ReadStages();
  void ParseEventContentData(std::vector<LevelInfo> stages);

  EventsLevelsContentSyncer& _syncer;
  int _revision = -1;  // of the content that the id is from
  bool _isParseDue = false;
  std::string _eventId;
  std::map<int, EventLevelsData> _levels;
  EventLevelsData _loadedLevel;
};

}  // namespace Tilvane
