/*
 * Checks how remote configuration is read and what the game is told when parts of it are missing,
 * odd or too short. The first tests parse JSON or fill the structures directly and ask them for
 * derived values. The later ones put a FixedConfigs behind the providers, change its data and ask
 * again, so they also show that a provider reads the current data.
 */
#include <gtest/gtest.h>

#include "Engine/Container/Container.h"
#include "Features/Common/Config/ConfigProviders.h"
#include "Support/ConsoleLines.h"
#include "Support/FixedConfigs.h"

namespace Tilvane {
namespace {

TEST(RemoteConfigsTest, WhatADocumentLacksIsOffZeroOrEmpty) {
  RemoteConfigs configs;
  ASSERT_TRUE(Velmora::FromJson(
      R"({"currencyData":{"enabled":true},"winStats":{},"fontData":null,"timer":{"time_per_reward_6x4":60}})",
      configs));
  // An empty object counts as present, while null counts as absent, just like a missing key.
  EXPECT_TRUE(configs.winStats.isPresent);
  EXPECT_TRUE(configs.winStats.tiers.empty());
  EXPECT_FALSE(configs.fontData.isPresent);
  EXPECT_FALSE(configs.streakData.isPresent);
  EXPECT_EQ(configs.timer.timePerReward_6x4, 60);
  // Some fields have a default other than zero: the reward is 750 when the document doesn't
  // mention it.
  EXPECT_EQ(configs.currencyData.sourceLibraryReward, 750);
  // Parsed into the same object: an explicit 0 beats the default, and enabled keeps its value from
  // the first document.
  ASSERT_TRUE(Velmora::FromJson(R"({"currencyData":{"sourceLibraryReward":0}})", configs));
  EXPECT_EQ(configs.currencyData.sourceLibraryReward, 0);
  EXPECT_TRUE(configs.currencyData.enabled);
}

TEST(RemoteConfigsTest, AsksForARatingAtTheNextCountOfLevels) {
  const Config::RateUsData rateUs{.isEnabled = true, .levelsCompleted = {3, 10, 25}};
  EXPECT_EQ(rateUs.GetNextRateUs(0), 3);
  // The next count must be greater than the current one, so 10 gives 25 and not 10 again.
  EXPECT_EQ(rateUs.GetNextRateUs(10), 25);
  EXPECT_EQ(rateUs.GetNextRateUs(25), Config::RateUsData::Never);
}

TEST(RemoteConfigsTest, RemindersComeAfterHoursOrMinutes) {
  Config::NotificationMessagesConfig messages;
  ASSERT_TRUE(Velmora::FromJson(
      R"({"dailyNotifications":[{"hoursDelay":24},{"minutesDelay":1.5},{"hoursDelay":1e38}]})", messages));
  EXPECT_EQ(messages.dailyNotifications[0].Delay(), std::chrono::hours(24));
  EXPECT_EQ(messages.dailyNotifications[1].Delay(), std::chrono::seconds(90));
  // 1e38 hours would overflow the duration, so the delay is capped at ten years of 365 days.
  EXPECT_EQ(messages.dailyNotifications[2].Delay(), std::chrono::days(3650));
}

TEST(RemoteConfigsTest, NightTimesAreReadInTheUsualForms) {
  const std::pair<const char*, const char*> cases[] = {{"22:30", "22:30:00"},
                                                       {"22:00:15", "22:00:15"},
                                                       {"9:00", "09:00:00"},
                                                       {" 9:05:00 ", "09:05:00"},
                                                       {"10:30 PM", "22:30:00"},
                                                       {"12:10 am", "00:10:00"},
                                                       {"2025-06-01T21:00:00", "21:00:00"},
                                                       {"late", "refused"},
                                                       {"24:00", "refused"},
                                                       {"13:00 PM", "refused"}};
  ConsoleLines console;
  for (const auto& [text, expected] : cases) {
    const auto time = Config::NotificationNightTimeRemoteConfigData{.nightTimeStart = text}.NightTimeStart();
    EXPECT_EQ(time ? ToText(*time, "HH:mm:ss") : "refused", expected) << text;
    // A refused text is named on the console, and an accepted one is not.
    EXPECT_EQ(console.Take().contains(text), !time) << text;
  }
}

TEST(ConfigProvidersTest, WhoeverAsksGetsOne) {
  // Only the configs are registered below. The container works out this structure and both
  // providers from the types it asks for.
  struct League {
    const LeagueDataConfigProvider& league;
    const CurrencyDataConfigProvider& coins;
  };
  FixedConfigs configs;
  Engine::ContainerBuilder builder;
  builder.Instance(configs).As<IConfigsProvider>();
  const auto container = builder.Build();
  configs->leagueData.activateAfterLevel = 20;
  EXPECT_EQ(container->Get<League>().league.Config().activateAfterLevel, 20);
  EXPECT_EQ(container->Get<League>().coins.GetSourceNumber(CurrencySourcePreset::Library), 750);
}

TEST(ConfigProvidersTest, PlacesBeyondTheListGetItsLastReward) {
  FixedConfigs configs;
  const CurrencyDataConfigProvider coins{configs};
  // An empty list gives 0, as there is no last reward to fall back on.
  EXPECT_EQ(coins.GetSourceRace(0), 0);
  configs->currencyData.sourceRace = {500, 300, 100};
  configs->currencyData.sourceLeagues = {10, 20};
  EXPECT_EQ(coins.GetSourceRace(1), 300);
  EXPECT_EQ(coins.GetSourceRace(3), 100);
  // Places count from 0, and one below that gets the last reward too, not the first.
  EXPECT_EQ(coins.GetSourceRace(-1), 100);
  EXPECT_EQ(coins.GetSourceLeagueNumber(5), 20);
}

TEST(ConfigProvidersTest, TheStreakHasAlwaysANextMilestone) {
  FixedConfigs configs;
  const StreakConfigProvider streak{configs};
  EXPECT_FALSE(streak.GetNextMilestone(0));
  configs->streakData.milestones = {{7, 100}, {30, 250}};
  const struct {
    int lastClaimedDay, day, reward;
  } cases[] = {{0, 7, 100},
               {7, 30, 250},
               {30, 230, 250},
               {229, 230, 250},
               {230, 430, 250},
               {450, 630, 250},
               {2147483647, 2147483647, 250}};
  for (const auto& [lastClaimedDay, day, reward] : cases) {
    const auto next = streak.GetNextMilestone(lastClaimedDay);
    EXPECT_EQ(next->day, day) << lastClaimedDay;
    EXPECT_EQ(next->reward, reward) << lastClaimedDay;
  }
  // The repeated milestones are computed, not added to the configured list.
  EXPECT_EQ(configs->streakData.milestones.size(), 2);
}

}  // namespace
}  // namespace Tilvane
