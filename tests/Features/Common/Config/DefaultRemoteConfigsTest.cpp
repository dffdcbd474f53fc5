/*
 * Checks the shipped default configuration against its own rules and against the other shipped
 * assets. The fixture holds the same document twice, as the typed configuration that the syncer
 * has read and as plain JSON. Some tests compare the two to find what was not read, the others
 * walk the typed lists and look up dates, pictures and products. A failure here usually calls for
 * a change to the shipped data, not to code.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <nlohmann/json.hpp>

#include "Engine/Assets/Catalog.h"
#include "Features/Common/Config/ConfigsContentSyncer.h"
#include "Features/Common/Localization/GameLanguage.h"
#include "Modules/Clock/DateTimeExtensions.h"
#include "Support/ScriptedConfigs.h"
#include "Support/ShippedAssets.h"

namespace Tilvane {
namespace {

using namespace testing;
using nlohmann::json;
using std::chrono::days;

// The places where a document says what its reader did not take: misspelt keys and values of another type.
void FindUnread(const json& written, const json& read, const std::string& place,
                std::vector<std::string>& places) {
  // Only pairs of objects or pairs of arrays are descended into; anything else is compared as a
  // whole. A misspelt key has no counterpart and so meets null, which reports its path, such as
  // "/shopData/min_levl". Keys that only the read side has go unnoticed.
  if (!written.is_structured() || written.type() != read.type()) {
    if (written != read) places.push_back(place);
    return;
  }
  for (const auto& [key, value] : written.items()) {
    // For an array, items() gives the index as text, so "2" has to be turned into 2 again. A
    // missing key yields null, but an index beyond a shorter array throws and ends the test.
    const json taken = read.is_array() ? read.at(std::stoul(key)) : read.value(key, json());
    FindUnread(value, taken, place + "/" + key, places);
  }
}

// Every text in the lists of that name.
void CollectFrom(const json& document, const std::string& name, std::vector<std::string>& texts) {
  for (const auto& [key, value] : document.items()) {
    if (key == name) texts.insert(texts.end(), value.begin(), value.end());
    // The search also goes on below a match, so the name is found at any depth.
    if (value.is_structured()) CollectFrom(value, name, texts);
  }
}

// An unreadable date is reported with its text, and the default date that is returned lets the
// caller go on to the remaining entries.
Velmora::DateTime ToDay(const std::string& text) {
  const auto day = Velmora::ParseDateTime(text, Velmora::ChestQuestDateFormat);
  EXPECT_TRUE(day) << text;
  return day.value_or(Velmora::DateTime());
}

// The dates are written day first, and the last day itself still has to be covered by the
// schedules.
const Velmora::DateTime firstDay = ToDay("01.01.2026"), lastDay = ToDay("31.12.2036");

// Without a backend this document is all there is.
class DefaultRemoteConfigsTest : public Test {
 protected:
  // Each member needs those above it: the syncer reads from the catalog, configs refers into the
  // syncer, and the plain document comes from the same catalog entry.
  const Engine::Catalog catalog{ShippedAssets()};
  const ScriptedConfigs scripted{catalog};
  const Config::RemoteConfigs& configs = scripted.syncer.GetConfig().data.configs;
  const json document = json::parse(catalog.ReadText("DefaultRemoteConfigs")).at("remoteConfigs");
};

TEST_F(DefaultRemoteConfigsTest, HasEverySectionAndNothingThatNobodyReads) {
  // Writing the typed configuration out again shows what was taken from the document, since an
  // ignored key is missing from the result. The comparison of sizes adds the other direction: a
  // section that the document lacks would escape FindUnread.
  const json read = json::parse(Velmora::ToJson(configs));
  EXPECT_EQ(document.size(), read.size());
  std::vector<std::string> unread;
  FindUnread(document, read, "", unread);
  EXPECT_THAT(unread, IsEmpty());
}

TEST_F(DefaultRemoteConfigsTest, LocalesAreKnown) {
  std::vector<std::string> known;
  for (const auto& language : LocalizationConstants::LanguagesMapping) known.emplace_back(language.code);
  // The enabled locales must be exactly the known ones, in any order and each of them once. The
  // locales used elsewhere need only be among them.
  EXPECT_THAT(configs.application.localizationEnable, UnorderedElementsAreArray(known));
  std::vector<std::string> used;
  CollectFrom(document, "locale", used);
  EXPECT_THAT(used, Each(AnyOfArray(known)));
}

TEST_F(DefaultRemoteConfigsTest, AnEventIsOnEveryDay) {
  std::set<std::string> ids;
  Velmora::DateTime next = firstDay;
  for (const Config::EventConfig& event : configs.eventsConfig.events) {
    EXPECT_TRUE(ids.insert(event.idTitle).second) << event.idTitle;
    // The variable next is the first day not yet covered. After an event that ends on 10.01 the
    // following one must start on 11.01, so a gap, an overlap and a list out of order all fail
    // here.
    EXPECT_EQ(ToDay(event.startDate), next) << event.idTitle;
    next = ToDay(event.endDate) + days(1);
    // Parts count from 0: an event with three parts and the title X needs gallery entries for
    // event_X_0, event_X_1 and event_X_2.
    for (int part = 0; part < event.parts; ++part) {
      EXPECT_TRUE(configs.galleryData.GetData("event_" + event.idTitle + "_" + std::to_string(part)))
          << event.idTitle;
    }
  }
  EXPECT_EQ(next, lastDay + days(1));
  EXPECT_THAT(configs.eventsConfig.hints, SizeIs(3));
}

// An open one would hold the other back.
TEST_F(DefaultRemoteConfigsTest, ChestQuestsAndRacesTakeTurns) {
  std::map<Velmora::DateTime, bool> isRaceDay;
  std::set<std::string> ids;
  const auto add = [&](const std::string& id, const std::string& start, const std::string& end, bool isRace) {
    // The prefixes "chest " and "race " let a quest and a race share a title, while two quests or
    // two races may not.
    EXPECT_TRUE(ids.insert(id).second) << id;
    for (auto day = ToDay(start); day <= ToDay(end); day = day + days(1)) {
      // Each day can be entered once, so an overlap of any two entries fails with the id of the
      // later one.
      EXPECT_TRUE(isRaceDay.emplace(day, isRace).second) << id;
    }
  };
  for (const auto& quest : configs.chestQuestData.chestQuestSchedule) {
    add("chest " + quest.idTitle, quest.startDate, quest.endDate, false);
  }
  for (const auto& race : configs.raceDataRemake.raceScheduleDates) {
    add("race " + race.idTitle, race.startDate, race.endDate, true);
  }
  for (const auto& [day, isRace] : isRaceDay) {
    const std::chrono::weekday weekday(std::chrono::floor<days>(day.time));
    // ISO weekdays run from 1 for Monday to 7 for Sunday. Races therefore fill Friday to Sunday,
    // and quests Monday to Thursday.
    EXPECT_EQ(isRace, weekday.iso_encoding() >= 5) << Velmora::ToRoundTripText(day);
  }
  EXPECT_GE(isRaceDay.rbegin()->first, lastDay);
  // The keys are distinct days in order, so without a gap their number is one more than the
  // distance from first to last: ten days from the 1st to the 10th give 9 on both sides.
  EXPECT_EQ(isRaceDay.size() - 1, (isRaceDay.rbegin()->first - isRaceDay.begin()->first) / days(1));
}

TEST_F(DefaultRemoteConfigsTest, EveryMonthOfDailyPuzzlesHasItsPicture) {
  std::set<std::string> icons;
  for (int month = 1; month < 4 * 12; ++month) {
    char id[16];
    // The count starts at 1, which gives dc_02_25. Month 11 gives dc_12_25, month 12 gives
    // dc_01_26, and the last one, 47, gives dc_12_28.
    std::snprintf(id, sizeof id, "dc_%02d_%d", month % 12 + 1, month / 12 + 25);
    const Config::GalleryRewardDataItem* reward = configs.galleryData.GetData(id);
    // This has to stop the test, because the lines below read through the pointer.
    ASSERT_TRUE(reward) << id;
    EXPECT_TRUE(catalog.Has("gallery/" + reward->icon)) << id;
    EXPECT_TRUE(icons.insert(reward->icon).second) << id << " shows another month's picture";
  }
}

TEST_F(DefaultRemoteConfigsTest, WhatIsForSaleExists) {
  std::vector<std::string> products;
  for (const json& product : json::parse(catalog.ReadText("StoreProducts")).at("products")) {
    EXPECT_GT(product.at("price"), 0);
    products.push_back(product.at("id"));
  }
  EXPECT_TRUE(configs.currencyData.enabled);
  EXPECT_THAT(configs.shopData.shopItems, Not(IsEmpty()));
  for (const auto& item : configs.shopData.shopItems) {
    EXPECT_THAT(products, Contains(item.productId));
    EXPECT_TRUE(item.HasCurrency()) << item.productId;  // else the shop stays closed
  }
  std::vector<std::string> offers;
  for (const auto& offer : configs.specialOfferData.offersData) {
    offers.push_back(offer.offerId);
    EXPECT_THAT(products, Contains(offer.productId));
    // An offer must contain something, but one kind is enough: seven days without ads and zeros
    // elsewhere pass.
    EXPECT_GT(offer.count + offer.categoryHints + offer.noAdsDays + offer.currency, 0) << offer.offerId;
    if (!offer.renewItem.empty()) EXPECT_THAT(products, Contains(offer.renewItem));
  }
  // The list is exact apart from its order, so an offer added to the document or taken out of it
  // has to be changed here too.
  EXPECT_THAT(offers,
              UnorderedElementsAre("StarterPack", "StarterPackSecond", "StarterPackCurrency", "NoAdsPack"));
}

TEST_F(DefaultRemoteConfigsTest, NothingIsFreeAndNoGiftIsEmpty) {
  const auto& application = configs.application;
  const auto& coins = configs.currencyData;
  // The inner parentheses keep the commas of the list from splitting the macro's arguments. A
  // failure names the position of the number, not the field, so count from the top, starting at 0.
  EXPECT_THAT((std::vector{application.boosterDefaultWordCount,
                           application.boosterExtraCategoryWordCount,
                           application.boosterDefaultWordCount_7x5,
                           application.boosterExtraCategoryWordCount_7x5,
                           application.boostersPerAds,
                           application.categoryHintPerAds,
                           coins.sourceInitial,
                           coins.sourceRV,
                           coins.sourceDailyReward,
                           coins.sourceChest,
                           coins.priceHintDefault,
                           coins.priceHintCategory,
                           coins.priceHintAnagram,
                           coins.priceHintFreezePictureTimer,
                           coins.priceUnlimitedPictureTimer,
                           configs.triviaModeData.healthAmount,
                           configs.pictureLevelsData.hintTimeInSeconds,
                           configs.timer.timePerReward_6x4,
                           configs.timer.timePerReward_7x5,
                           configs.timer.timePopupAutoRestartTime,
                           configs.applovinAds.interAdsTimeout.defaultValue,
                           configs.raceDataRemake.raceRulesRemake.raceGoal}),
              Each(Ge(1)));
  EXPECT_GE(configs.applovinAds.adMinimumLevel.defaultValue, 8);
  EXPECT_EQ(configs.genericGameModesData.activeModeName, "Trivia");
}

TEST_F(DefaultRemoteConfigsTest, EveryTierAndLeagueHasItsNumbers) {
  const auto& stats = configs.winStats;
  EXPECT_EQ(configs.currencyData.sourceLevels.size(), stats.tiers.size());
  // Initial tiers are indexes into the list of tiers: with five tiers, 0 to 4 are allowed. The
  // signed size keeps a negative index from being compared as a huge number.
  EXPECT_THAT(stats.initialTiers, Each(AllOf(Ge(0), Lt(std::ssize(stats.tiers)))));

  // An empty id stays in the list as an empty optional, so it makes the comparison below fail
  // instead of being skipped. That comparison asks for every league once and in the order of
  // ValuesOf.
  std::vector<std::optional<Config::LeagueId>> leagues;
  for (const auto& league : configs.leagueData.leaguesBalance) {
    leagues.push_back(league.ID());
    EXPECT_THAT(league.levelRanges, SizeIs(7)) << league.id;
    // Neighbouring ranges are compared by their upper bounds alone, and equal bounds pass.
    EXPECT_TRUE(std::ranges::is_sorted(league.levelRanges, {}, &Config::LeagueLevelRange::max)) << league.id;
  }
  EXPECT_THAT(leagues, ElementsAreArray(Engine::ValuesOf<Config::LeagueId>()));
  EXPECT_EQ(configs.currencyData.sourceLeagues.size(), leagues.size());
}

}  // namespace
}  // namespace Tilvane
