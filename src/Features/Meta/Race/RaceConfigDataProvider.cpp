#include "Features/Meta/Race/RaceConfigDataProvider.h"

#include <algorithm>

#include "Features/Common/Localization/LocalizationGlobal.h"
#include "Features/Common/User/UserDataProvider.h"
#include "Modules/Clock/DateTimeExtensions.h"
#include "Modules/Logging/LogManager.h"

namespace Tilvane {

using Velmora::LogWrapperManager;

Engine::Task<> RaceConfigDataProvider::Initialize() {
  const auto parse = [](std::string_view date) {
    return Velmora::StringToDateTime(date, Velmora::ChestQuestDateFormat);
  };
  _raceScheduleItems.clear();
  for (const Config::RaceScheduleData& dates : _config.Config().raceScheduleDates) {
    _raceScheduleItems.push_back({dates.idTitle, parse(dates.startDate), parse(dates.endDate) + EndDateSpan});
  }
  co_return;
}

bool RaceConfigDataProvider::IsRaceEnabled() const {
  const auto& config = _config.Config();
  const Config::RaceRulesRemake rules = GetRaceRules();
  const bool isComplete = rules.raceGoal > 0 && !_raceScheduleItems.empty() &&
                          !config.raceRivalRules.empty() && !config.raceRewardData.empty();
  return rules.enabled && isComplete &&
         std::ranges::count(config.locale, LocalizationGlobal::CurrentLocaleUpper()) > 0 &&
         _user.LevelNum() >= config.minLevelProgressToStart;
}

const Record::RaceScheduleItem* RaceConfigDataProvider::GetAvailableQuestItem() const {
  const auto found = std::ranges::find_if(_raceScheduleItems, &Record::RaceScheduleItem::IsAvailable);
  return found == _raceScheduleItems.end() ? nullptr : &*found;
}

Config::RaceRulesRemake RaceConfigDataProvider::GetRaceRules() const {
  if (!_segmentation.Config().IsEnabledFor(LocalizationGlobal::CurrentLocaleUpper())) {
    return _config.Config().raceRulesRemake;
  }
  if (const auto* segment = FindSegment()) return segment->raceRulesRemake;
  LogWrapperManager::GetLogger().Debug("Validation failed. RaceSegmentedInfo is null. Returns default value");
  return {};
}

const Config::RaceSegmentedInfoRemake* RaceConfigDataProvider::FindSegment() const {
  Velmora::ILogger& logger = LogWrapperManager::GetLogger();
  const std::string& id = _user.UserData().segmentedId;
  if (id.empty()) {
    logger.Debug("The segment id is not set for this Player. Returns null;");
    return nullptr;
  }
  const auto& segments = _segments.Config().raceSegmentedInfosRemake;
  if (segments.empty()) {
    logger.Debug("Error while getting race segmented info list. The list is null or empty.");
    return nullptr;
  }
  const auto found = std::ranges::find(segments, id, &Config::RaceSegmentedInfoRemake::segmentationId);
  if (found != segments.end()) return &*found;
  logger.Debug("Couldn't find race segmented info list with id {0}. Returns first.", id);
  return &segments.front();
}

}  // namespace Tilvane
