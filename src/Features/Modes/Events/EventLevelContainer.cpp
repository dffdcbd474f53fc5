/*
 * Keeps the content of the syncer's selected event, tagged with the syncer's revision so that a
 * change shows up as a mismatch. TryParseLevels reads just the event's id; the first LevelsData
 * call after a change reads all stages and groups them by level. TryLoadLevel then copies one
 * level out of that map.
 */
#include "Features/Modes/Events/EventLevelContainer.h"

#include <algorithm>

#include "Engine/Core/Saturate.h"
#include "Features/Common/Logging/Logger.h"

namespace Tilvane {

namespace {

constexpr const char* LogTag = "[EventLevelContainer]";

}  // namespace

void EventLevelContainer::TryParseLevels(const std::string& eventId) {
  _syncer.SelectEvent(eventId);
  if (_content.revision != _syncer.Revision()) ParseEventContentData(false);
}

const std::map<int, EventLevelsData>& EventLevelContainer::LevelsData() {
  if (!_content.levels) ParseEventContentData(true);
  return *_content.levels;
}

void EventLevelContainer::ParseEventContentData(bool withLevels) {
  // The revision is taken before reading, because reading may itself switch the syncer to other
  // content. The comparison at the end then notices and parses again.
  Content content{.revision = _syncer.Revision()};
  try {
    content.eventId = _syncer.GetLevelData(1).themeName;
    if (withLevels) content.levels = ReadLevels();
  } catch (...) {
    Logger().Error(std::current_exception(), "{0} ParseEventContentData event content data is empty", LogTag);
    // An empty map instead of none, so that LevelsData doesn't read the same broken revision again
    // on each call.
    content = {.revision = content.revision, .levels = Levels()};
  }
  _content = std::move(content);
  // On meeting a damaged download, the syncer changes to the shipped levels.
  if (_syncer.Revision() != _content.revision) ParseEventContentData(withLevels);
}

EventLevelContainer::Levels EventLevelContainer::ReadLevels() {
  std::vector<LevelInfo> stages;
  for (int number = 1; number <= _syncer.LevelsCount(); ++number) {
    stages.push_back(_syncer.GetLevelData(number));
  }
  // Puts the stages of a level in playing order before they are appended below: (2, 1), (1, 2),
  // (1, 1) become (1, 1), (1, 2), (2, 1).
  std::ranges::sort(stages, {},
                    [](const LevelInfo& stage) { return std::pair(stage.levelNumber, stage.stageNumber); });
  Levels levels;
  for (LevelInfo& stage : stages) {
    // Level number 1 becomes index 0.
    const int index = Engine::AddSaturated(stage.levelNumber, -1);
    levels[index].levelIndex = index;
    levels[index].stages.push_back(std::move(stage));
  }
  return levels;
}

bool EventLevelContainer::TryLoadLevel(const std::string& eventId, int stage, int level) {
  if (LevelsData().empty()) {
    Logger().Error("{0} Parsed event levels data is null or empty, {1}, {2}, {3}", LogTag, eventId, stage,
                   level);
    return false;
  }
  const auto found = LevelsData().find(level);
  if (found == LevelsData().end() || stage < 0 || stage >= found->second.StagesNum()) {
    Logger().Error("{0} Failed to load level {1}, stage {2} with id {3}", LogTag, level, stage, eventId);
    return false;
  }
  _loadedLevel = found->second;
  Logger().Information("{0} Loading level {1}, stage {2} with id {3}", LogTag, level, stage, eventId);
  return true;
}

}  // namespace Tilvane
