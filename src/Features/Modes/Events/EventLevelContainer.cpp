#include "Features/Modes/Events/EventLevelContainer.h"

#include <algorithm>

#include "Engine/Core/Saturate.h"
#include "Features/Common/Logging/Logger.h"

namespace Tilvane {

namespace {

constexpr const char* LogTag = "[EventLevelContainer]";

void ReportDamage() {
  Logger().Error(std::current_exception(), "{0} ParseEventContentData event content data is empty", LogTag);
}

}  // namespace

void EventLevelContainer::TryParseLevels(const std::string& eventId) {
  _syncer.SelectEvent(eventId);
  const int revision = _syncer.Revision();
  if (std::exchange(_revision, revision) == revision) return;
  try {
    _eventId = _syncer.GetLevelData(1).themeName;
    _isParseDue = true;
  } catch (...) {
    ReportDamage();
  }
}

const std::map<int, EventLevelsData>& EventLevelContainer::LevelsData() {
  try {
    if (std::exchange(_isParseDue, false)) ParseEventContentData(ReadStages());
  } catch (...) {
    ReportDamage();
    _eventId = _levels.empty() ? "" : _levels.begin()->second.stages.front().themeName;
  }
  return _levels;
}

// Throws when there are none.
std::vector<LevelInfo> EventLevelContainer::ReadStages() {
  _revision = _syncer.Revision();
  std::vector<LevelInfo> stages{_syncer.GetLevelData(1)};
  while (std::ssize(stages) < _syncer.LevelsCount()) {
    stages.push_back(_syncer.GetLevelData(static_cast<int>(stages.size()) + 1));
  }
  // On meeting a damaged download, the syncer changes to the shipped levels.
  if (_syncer.Revision() != _revision) return ReadStages();
  return stages;
}

void EventLevelContainer::ParseEventContentData(std::vector<LevelInfo> stages) {
  std::ranges::sort(stages, {},
                    [](const LevelInfo& stage) { return std::pair(stage.levelNumber, stage.stageNumber); });
  _eventId = stages.front().themeName;
  _levels.clear();
  for (LevelInfo& stage : stages) {
    const int index = Engine::AddSaturated(stage.levelNumber, -1);
    _levels[index].levelIndex = index;
    _levels[index].stages.push_back(std::move(stage));
  }
}

bool EventLevelContainer::TryLoadLevel(const std::string& eventId, int stage, int level) {
  if (LevelsData().empty()) {
    Logger().Error("{0} Parsed event levels data is null or empty, {1}, {2}, {3}", LogTag, eventId, stage,
                   level);
    return false;
  }
  const auto found = _levels.find(level);
  if (found == _levels.end() || stage < 0 || stage >= found->second.StagesNum()) {
    Logger().Error("{0} Failed to load level {1}, stage {2} with id {3}", LogTag, level, stage, eventId);
    return false;
  }
  _loadedLevel = found->second;
  Logger().Information("{0} Loading level {1}, stage {2} with id {3}", LogTag, level, stage, eventId);
  return true;
}

}  // namespace Tilvane
