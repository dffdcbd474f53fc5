/*
 * Decides whether the race may run for this player, and under which rules. Initialize turns the
 * configured dates into schedule windows, and the checks then read that list together with the
 * current config, the player's segment and level. Until Initialize has run the list is empty, so
 * the race counts as off.
 */
#include "Features/Meta/Race/RaceConfigDataProvider.h"

#include <algorithm>

#include "Features/Common/Localization/LocalizationGlobal.h"
#include "Features/Common/Segmentation/SegmentationConfigExtentions.h"
#include "Features/Common/User/UserDataProvider.h"
#include "Modules/Clock/DateTimeExtensions.h"

namespace Tilvane {

Engine::Task<> RaceConfigDataProvider::Initialize() {
  const auto parse = [](std::string_view date) {
    return Velmora::StringToDateTime(date, Velmora::ChestQuestDateFormat);
  };
  _raceScheduleItems.clear();
  for (const Config::RaceScheduleData& dates : _config.Config().raceScheduleDates) {
    // The end date is inclusive: one that parses to 5 March 00:00:00 closes its window at 23:59:59
    // that day.
    _raceScheduleItems.push_back({dates.idTitle, parse(dates.startDate), parse(dates.endDate) + EndDateSpan});
  }
  co_return;
}

bool RaceConfigDataProvider::IsRaceEnabled() const {
  const auto& config = _config.Config();
  const Config::RaceRulesRemake rules = GetRaceRules();
  const bool isComplete = rules.raceGoal > 0 && !_raceScheduleItems.empty() &&
                          !config.raceRivalRules.empty() && !config.raceRewardData.empty();
  return rules.enabled && isComplete && config.HasLocale(LocalizationGlobal::CurrentLocaleUpper()) &&
         _user.CompletedLevelCount() >= config.minLevelProgressToStart;
}

// The pointer leads into the schedule, so it dangles once Initialize fills the list again. Where
// windows overlap, the earlier config entry wins.
const Record::RaceScheduleItem* RaceConfigDataProvider::GetAvailableQuestItem() const {
  const auto found = std::ranges::find_if(_raceScheduleItems, &Record::RaceScheduleItem::IsAvailable);
  return found == _raceScheduleItems.end() ? nullptr : &*found;
}

Config::RaceRulesRemake RaceConfigDataProvider::GetRaceRules() const {
  if (!IsSegmentationEnabled(_segmentation)) return _config.Config().raceRulesRemake;
  const auto* segment =
      FindSegmentedInfo(_segments.Config().raceSegmentedInfosRemake, _user.UserData().segmentedId, "race");
  // With segmentation on, a player without a matching segment gets default rules, not the general
  // ones.
  return segment ? segment->raceRulesRemake : Config::RaceRulesRemake();
}

}  // namespace Tilvane
