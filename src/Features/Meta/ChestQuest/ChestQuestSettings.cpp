/*
 * Turns the configuration into the quest's terms for one player: whether it is on, when each quest
 * runs, and what it asks for and pays. Terms takes its numbers from the segment that FindSegment
 * returns, or from the general configuration when that is null. The coins come from the currency
 * service in both cases.
 */
#include "Features/Meta/ChestQuest/ChestQuestSettings.h"

#include "Features/Common/Localization/LocalizationService.h"
#include "Features/Common/Segmentation/SegmentationConfigExtentions.h"
#include "Features/Common/User/UserDataProvider.h"
#include "Features/Economy/Currency/CurrencyService.h"
#include "Modules/Clock/DateTimeExtensions.h"

namespace Tilvane {

bool ChestQuestSettings::IsEnabled() const {
  if (IsSegmentationEnabled(_segmentation) && _user.UserData().segmentedId.empty()) return false;
  const auto& config = _config.Config();
  return config.IsEnabledFor(_localization.GetCurrentLocaleUpper()) &&
         _user.HasPassed(config.activateAfterLevel);
}

std::vector<ChestQuestScheduleItem> ChestQuestSettings::ReadChestQuestSchedule() const {
  // Added to each end date, so that a date read as midnight lasts until 23:59:59 of that same day.
  constexpr auto EndOfDay = std::chrono::days(1) - std::chrono::seconds(1);
  const auto day = [](const std::string& text) {
    return Velmora::StringToDateTime(text, Velmora::ChestQuestDateFormat);
  };
  std::vector<ChestQuestScheduleItem> schedule;
  for (const Config::ScheduleItem& item : _config.Config().chestQuestSchedule) {
    schedule.push_back({item.idTitle, day(item.startDate), day(item.endDate) + EndOfDay});
  }
  return schedule;
}

ChestQuestTerms ChestQuestSettings::Terms() const {
  // Generic because a segment and the general configuration are different types that share these
  // three field names.
  const auto termsOf = [this](const auto& numbers) {
    return ChestQuestTerms{numbers.keys, numbers.levelCounter, numbers.hints,
                           _coins.Core().GetNumberFor(CurrencySourcePreset::Chest)};
  };
  const Config::ChestQuestSegmentedInfo* segment = FindSegment();
  return segment ? termsOf(*segment) : termsOf(_config.Config());
}

// Null while segmentation is off, which sends Terms to the general numbers.
const Config::ChestQuestSegmentedInfo* ChestQuestSettings::FindSegment() const {
  if (!IsSegmentationEnabled(_segmentation)) return nullptr;
  return FindSegmentedInfo(_segments.Config().chestQuestSegmentedInfoList, _user.UserData().segmentedId,
                           "chest quest");
}

}  // namespace Tilvane
