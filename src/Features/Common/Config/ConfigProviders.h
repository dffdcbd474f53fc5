#pragma once

#include <optional>

#include "Features/Common/Config/ConfigsProvider.h"

namespace Tilvane {

// The provider of one configuration section: take "const ShopConfigProvider& config" in a constructor and
// read config.Config().shopItems. Providers are plain structs and need no registration.
template <auto Section>
struct BaseConfigProvider {
  IConfigsProvider& configs;

  const auto& Config() const { return configs.GetConfig().data.configs.*Section; }
};

using Config::RemoteConfigs;

using ApplicationDataConfigProvider = BaseConfigProvider<&RemoteConfigs::application>;
using RateUsSettingsProvider = BaseConfigProvider<&RemoteConfigs::rateUsData>;
using NotificationMessagesConfigProvider = BaseConfigProvider<&RemoteConfigs::notificationMessages>;
using NotificationNightTimeRemoteConfigDataProvider = BaseConfigProvider<&RemoteConfigs::notifications>;
using ContentDataConfigProvider = BaseConfigProvider<&RemoteConfigs::contentData>;
using DailyChallengeDataConfigProvider = BaseConfigProvider<&RemoteConfigs::dailyData>;
using EventsDataConfigProvider = BaseConfigProvider<&RemoteConfigs::eventsConfig>;
using ShopConfigProvider = BaseConfigProvider<&RemoteConfigs::shopData>;
using LeagueDataConfigProvider = BaseConfigProvider<&RemoteConfigs::leagueData>;
using ChestQuestConfigProvider = BaseConfigProvider<&RemoteConfigs::chestQuestData>;
using SpecialOfferDataConfigProvider = BaseConfigProvider<&RemoteConfigs::specialOfferData>;
using RaceDataConfigProviderRemake = BaseConfigProvider<&RemoteConfigs::raceDataRemake>;
using ChestQuestSegmentedDataConfigProvider = BaseConfigProvider<&RemoteConfigs::chestQuestSegmentedData>;
using LeagueSegmentedDataConfigProvider = BaseConfigProvider<&RemoteConfigs::leagueSegmentedData>;
using RaceSegmentedDataConfigProviderRemake = BaseConfigProvider<&RemoteConfigs::raceSegmentedDataRemake>;
using SegmentationConfigProvider = BaseConfigProvider<&RemoteConfigs::segmentationData>;
using FontDataConfigProvider = BaseConfigProvider<&RemoteConfigs::fontData>;
using AnagramConfigProvider = BaseConfigProvider<&RemoteConfigs::anagramData>;
using BlanksConfigProvider = BaseConfigProvider<&RemoteConfigs::blanksData>;
using TechAnalyticsConfigProvider = BaseConfigProvider<&RemoteConfigs::techAnalyticsConfig>;
using WinStatsDataConfigProvider = BaseConfigProvider<&RemoteConfigs::winStats>;
using GenericGameModesDataConfigProvider = BaseConfigProvider<&RemoteConfigs::genericGameModesData>;
using TriviaModeDataConfigProvider = BaseConfigProvider<&RemoteConfigs::triviaModeData>;
using ExampleDynamicAssetConfigProvider = BaseConfigProvider<&RemoteConfigs::exampleDynamicAssetConfig>;
using RemoteUriConfigProvider = BaseConfigProvider<&RemoteConfigs::remoteUri>;

enum class CurrencySourcePreset { Initial, Daily, RV, Chest, Library };
enum class CurrencySinkPreset {
  HintDefault,
  HintCategory,
  HintAnagram,
  HintPictureTimer,
  UnlimitedPictureTimer
};

// Coin rewards and prices.
struct CurrencyDataConfigProvider : BaseConfigProvider<&RemoteConfigs::currencyData> {
  int GetSourceNumber(CurrencySourcePreset source) const;
  int GetSinkNumber(CurrencySinkPreset sink) const;

  // Positions past the end of the list use its last entry.
  int GetSourceRace(int position) const;
  int GetSourceLeagueNumber(int leagueTier) const;
};

struct StreakConfigProvider : BaseConfigProvider<&RemoteConfigs::streakData> {
  // The streak goes on after the last milestone of the list: there is one more every 200 days, with its
  // reward. Nothing when the list is empty.
  std::optional<Config::StreakMilestoneData> GetNextMilestone(int lastClaimedDay) const;
};

}  // namespace Tilvane
