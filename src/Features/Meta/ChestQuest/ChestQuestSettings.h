#pragma once

#include <vector>

#include "Features/Common/Config/ConfigProviders.h"
#include "Features/Meta/ChestQuest/ChestQuestData.h"

namespace Tilvane {

class CurrencyService;
class ILocalizationService;
class UserDataProvider;

// The quest's configuration for this player, read anew at each call. While segmentation is on, the numbers
// are those of the player's segment, and a player without one has no quest.
class ChestQuestSettings {
 public:
  ChestQuestSettings(const ChestQuestConfigProvider& config,
                     const ChestQuestSegmentedDataConfigProvider& segments,
                     const SegmentationConfigProvider& segmentation, const ILocalizationService& localization,
                     UserDataProvider& user, CurrencyService& coins)
      : _config(config),
        _segments(segments),
        _segmentation(segmentation),
        _localization(localization),
        _user(user),
        _coins(coins) {}

  bool IsEnabled() const;
  std::vector<ChestQuestScheduleItem> ReadChestQuestSchedule() const;
  ChestQuestTerms Terms() const;

 private:
  const Config::ChestQuestSegmentedInfo* FindSegment() const;

  const ChestQuestConfigProvider& _config;
  const ChestQuestSegmentedDataConfigProvider& _segments;
  const SegmentationConfigProvider& _segmentation;
  const ILocalizationService& _localization;
  UserDataProvider& _user;
  CurrencyService& _coins;
};

}  // namespace Tilvane
