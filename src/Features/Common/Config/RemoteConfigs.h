/*
 * Describes the configuration document as plain records that the codec reads by walking their
 * fields. RemoteData is the whole backend document, its configs member holds the feature sections,
 * and Section wraps a feature's record to note whether the document contained it. Code elsewhere
 * reaches a section through data.configs, as BaseConfigProvider does with a member pointer.
 */
#pragma once

#include "Features/Common/Config/Sections/Ads.h"
#include "Features/Common/Config/Sections/Analytics.h"
#include "Features/Common/Config/Sections/Application.h"
#include "Features/Common/Config/Sections/ChestQuest.h"
#include "Features/Common/Config/Sections/Content.h"
#include "Features/Common/Config/Sections/Events.h"
#include "Features/Common/Config/Sections/League.h"
#include "Features/Common/Config/Sections/Levels.h"
#include "Features/Common/Config/Sections/Modes.h"
#include "Features/Common/Config/Sections/Notifications.h"
#include "Features/Common/Config/Sections/Race.h"
#include "Features/Common/Config/Sections/Rewards.h"
#include "Features/Common/Config/Sections/Segmentation.h"
#include "Features/Common/Config/Sections/Shop.h"

namespace Tilvane::Config {

// A document may lack any section or value; missing values are false, 0 or empty.
template <class T>
struct Section : T {
  // Tells a missing section from one whose values are all defaults. Nothing here sets it back, so
  // it stays true when a later document read over the same record lacks the section.
  bool isPresent = false;

  // For features that list their players' languages, in upper case such as "EN".
  bool HasLocale(std::string_view locale) const { return std::ranges::count(this->locale, locale) > 0; }
  // Compiled only where it is used, so a record without enabled or locale can still be a section.
  // The match is exact: "en" isn't found in a list that holds "EN".
  bool IsEnabledFor(std::string_view locale) const { return this->enabled && HasLocale(locale); }

  // Hides the record's own Fields, and so has to call it for the values to be visited. The same
  // function serves other passes than reading, which must not mark the section as present. The
  // flag itself isn't passed to the codec and so isn't part of the document.
  void Fields(auto& field) {
    if (field.isReading) isPresent = true;
    T::Fields(field);
  }
};

// The remote configuration. Members are named after the document's keys, without underscores.
struct RemoteConfigs {
  // A new section needs a member here and an entry in RECORD_FIELDS below; without the entry the
  // codec doesn't visit it and it keeps its defaults.
  Section<ApplicationData> application;
  Section<ApplovinData> applovinAds;
  Section<AppsflyerData> appsflyer;
  Section<Velmora::AdsUnitIdsConfig> adsUnitIdsConfig;
  Section<AdsThirdPartySettings> adsThirdPartySettings;
  Section<NotificationNightTimeRemoteConfigData> notifications;
  Section<NotificationMessagesConfig> notificationMessages;
  // GetNextRateUs relies on ascending levels: with 5 and 20 listed, a last ask at 5 gives 20, and
  // one at 20 gives Never.
  Section<RateUsData> rateUsData;
  Section<ContentDataConfig> contentData;
  Section<ForceUpdateData> forceUpdate;
  // Repeats the fields of forceUpdate and adds an interval, but is filled on its own: neither
  // section falls back to the other.
  Section<SoftUpdateData> softUpdate;
  Section<DailyChallengesData> dailyData;
  Section<EventsConfig> eventsConfig;
  Section<GalleryRewardData> galleryData;
  Section<AdsData> adsData;
  Section<ShopDataConfig> shopData;
  Section<AdsFloorConfig> adsFloor;
  Section<AppearanceData> appearance;
  Section<TimerData> timer;
  Section<LeagueData> leagueData;
  Section<WinStatsData> winStats;
  // Holds single amounts as well as lists indexed by race position and league tier;
  // CurrencyDataConfigProvider handles positions outside those lists.
  Section<CurrencyData> currencyData;
  Section<ChestQuestData> chestQuestData;
  Section<SpecialOfferData> specialOfferData;
  Section<AnagramData> anagramData;
  Section<RaceDataRemake> raceDataRemake;
  Section<ExampleDynamicAssetConfig> exampleDynamicAssetConfig;
  Section<RemoteUri> remoteUri;
  Section<SegmentationData> segmentationData;
  Section<RaceSegmentedDataRemake> raceSegmentedDataRemake;
  Section<ChestQuestSegmentedData> chestQuestSegmentedData;
  Section<LeagueSegmentedData> leagueSegmentedData;
  Section<FontData> fontData;
  Section<BlanksData> blanksData;
  Section<TechAnalyticsConfig> techAnalyticsConfig;
  Section<DoubleSidedTilesData> doubleSidedTilesData;
  Section<GenericGameModesData> genericGameModesData;
  Section<TriviaModeData> triviaModeData;
  Section<PictureLevelsData> pictureLevelsData;
  // The milestones should ascend by day, since StreakConfigProvider takes the first later one and
  // continues from the last.
  Section<StreakConfigData> streakData;
  Section<BooksData> booksData;
  Section<AnalyticsEventFilterData> analyticsEventFilterData;

  // The names given here serve as the document's keys, so renaming a member also changes the key
  // it is read from.
  RECORD_FIELDS(application, applovinAds, appsflyer, adsUnitIdsConfig, adsThirdPartySettings, notifications,
                notificationMessages, rateUsData, contentData, forceUpdate, softUpdate, dailyData,
                eventsConfig, galleryData, adsData, shopData, adsFloor, appearance, timer, leagueData,
                winStats, currencyData, chestQuestData, specialOfferData, anagramData, raceDataRemake,
                exampleDynamicAssetConfig, remoteUri, segmentationData, raceSegmentedDataRemake,
                chestQuestSegmentedData, leagueSegmentedData, fontData, blanksData, techAnalyticsConfig,
                doubleSidedTilesData, genericGameModesData, triviaModeData, pictureLevelsData, streakData,
                booksData, analyticsEventFilterData)
};

// The id stays 0 while only the built-in document has been read, because that one has no user
// part.
struct UserData {
  std::int64_t id = 0;
  RECORD_FIELDS(id)
};

struct AbTest {
  int id = 0;
  std::string segmentTitle;
  RECORD_FIELDS(id, segmentTitle)
};

struct ParameterGroup {
  int id = 0;
  std::string title;
  RECORD_FIELDS(id, title)
};

// The configuration as the backend sends it, with the segments and tests that selected it.
struct RemoteData {
  // Mirrors the document's nesting, where everything sits under a "data" key: a coin price is
  // found under data, configs, currencyData. The built-in document has another outer shape and is
  // read through its own record.
  struct Data {
    RemoteConfigs configs;
    UserData user;
    std::vector<AbTest> abTests;
    std::vector<ParameterGroup> parameterGroups;
    // Empty until a document supplies it.
    std::string configHash;
    RECORD_FIELDS(configs, user, abTests, parameterGroups, configHash)
  };

  Data data;
  RECORD_FIELDS(data)
};

}  // namespace Tilvane::Config
