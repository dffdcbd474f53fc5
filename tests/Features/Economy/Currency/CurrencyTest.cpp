/*
 * Drives the coin features over a record held in memory and a clock that the tests move by hand.
 * Core changes the balance, and the daily gift, the first gift, hints and videos work on it and on
 * the dates in the same user record. Tests change the settings, move the clock, call one part,
 * then compare the live record, the saved record, the balance events and the console text. The
 * time starts at midnight, so spans such as 23 hours have a known place in the calendar day.
 */
#include <climits>
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "Engine/Async/TaskScope.h"
#include "Features/Common/User/UserDataProvider.h"
#include "Features/Economy/Currency/CurrencyDaily.h"
#include "Features/Economy/Currency/CurrencyHints.h"
#include "Features/Economy/Currency/CurrencyLevels.h"
#include "Features/Economy/Currency/CurrencyRV.h"
#include "Modules/Clock/DateTimeWrapper.h"
#include "Support/ConsoleLines.h"
#include "Support/FixedConfigs.h"
#include "Support/MemoryStorage.h"

namespace Tilvane {

namespace {

using namespace std::chrono_literals;
using testing::HasSubstr;
using Velmora::DateTimeWrapper;
using Change = Record::UserResourceBalanceChangeInfo;
using Totals = std::vector<std::pair<int, int>>;

// Levels play no part in these tests; the handler is here because the user data provider needs
// one.
struct NoLevels : ILevelsConverterHandler {
  int LevelsCount() override { return 500; }
  LevelInfo GetLevelData(int) override { return {}; }
};

// An empty time means that nothing has been bought yet. Tests set it directly to place the first
// purchase on a chosen day.
struct Purchase : IFirstPurchase {
  std::optional<Velmora::DateTime> FirstPurchaseTime() const override { return time; }
  std::optional<Velmora::DateTime> time;
};

// The parts of the coin feature over a record in memory, at midnight.
struct Coins {
  Coins() {
    // What is left of the current day is added to the clock, so a test that passes 23h is at 23:00
    // and one more hour starts the next day.
    Pass(DateTimeWrapper::Today() + 24h - DateTimeWrapper::Now());
    scope.Start(user.Initialize());
    user.Save();
  }

  // The clock takes an absolute time in seconds, so the span is added to its present time. Hours
  // and minutes convert to seconds through the parameter type.
  void Pass(std::chrono::duration<double> time) { deviceClock.AdvanceTo(deviceClock.Now() + time.count()); }
  Record::CurrencyData& Data() { return user.UserData().currencyData; }

  // What the next start would read.
  Record::CurrencyData Saved() {
    // A second provider reads the same storage, so changes made only in the live record of the
    // first one don't show up here.
    UserDataProvider next{storage, levels, configs, random};
    scope.Start(next.Initialize());
    return next.UserData().currencyData;
  }

  // Members are built in this order and destroyed in reverse. The clock is in place before the
  // parts that ask for the time, and the configs, storage and user exist before the parts that
  // hold references to them.
  Engine::Clock deviceClock{1'765'000'000};
  Velmora::Disposable clock = DateTimeWrapper::SetDeviceClock(deviceClock);
  FixedConfigs configs;
  // Refers into the configs rather than copying them, so a test can change a setting after the
  // parts are built.
  Config::CurrencyData& settings = configs->currencyData;
  CurrencyDataConfigProvider config{configs};
  MemoryStorage storage;
  NoLevels levels;
  Engine::Random random;
  UserDataProvider user{storage, levels, configs, random};
  Purchase purchase;
  CurrencyCore core{config, user};
  CurrencyDaily daily{core, user};
  CurrencyFirstEnter firstEnter{core, daily, user};
  CurrencyHints hints{core, config, user, purchase};
  CurrencyRV videos{core, config, user};
  Totals events;
  // Reads the storage back during the event, so a balance announced before it is saved fails in
  // whichever test caused it. The recorded pairs are the totals before and after.
  Engine::Connection changed = core.BalanceChanged.Subscribe([this](int before, int after) {
    EXPECT_EQ(Saved().balance.Balance(), after) << "the event comes after the save";
    events.emplace_back(before, after);
  });
  ConsoleLines console;
  Engine::TaskScope scope;
};

// The inherited parts are named directly in the test bodies. The table test below builds its own
// Coins for each case instead, so that no case sees the balance of another.
class CurrencyTest : public testing::Test, protected Coins {};

// Paid coins go first and free coins cover the rest: with 10 paid and 50 free, a price of 30 takes
// 10 and 20. With 10 and 19 the price isn't met, and neither part is touched.
TEST(CurrencySpendingTest, TakesPaidCoinsFirstAndAllOrNothing) {
  const struct {
    const char* name;
    int paid, free, price;
    Change change;
  } cases[] = {
      {"paid coins suffice", 40, 5, 30, {true, -30, 0}},
      {"both parts", 10, 50, 30, {true, -10, -20}},
      {"free coins only", 0, 50, 30, {true, 0, -30}},
      {"exactly enough", 10, 20, 30, {true, -10, -20}},
      {"one too few", 10, 19, 30, {}},
      {"price 0", 0, 0, 0, {true, 0, 0}},
      {"negative price", 10, 50, -5, {}},
  };
  for (const auto& [name, paid, free, price, change] : cases) {
    SCOPED_TRACE(name);
    Coins coins;
    coins.settings.priceHintCategory = price;
    coins.Data().balance.AddPaid(paid);  // not saved, so that any save shows
    coins.Data().balance.AddFree(free);
    // Serves as a marker: storage still holds the record without it, so it can be read back only
    // if the purchase saved.
    coins.Data().usedRVs = 1;

    EXPECT_EQ(coins.hints.CanAfford(CurrencySinkPreset::HintCategory), change.isValid);
    EXPECT_EQ(coins.hints.Purchase(CurrencySinkPreset::HintCategory), change);

    // A price of 0 is a valid purchase that takes nothing, so it neither saves nor sends an event.
    const bool isCharged = change.isValid && price > 0;
    EXPECT_EQ(coins.Data().balance.BalancePaid(), paid + change.deltaPaid);
    EXPECT_EQ(coins.Data().balance.BalanceFree(), free + change.deltaFree);
    EXPECT_EQ(coins.events, (isCharged ? Totals{{paid + free, paid + free - price}} : Totals{}));
    EXPECT_EQ(coins.Saved().usedRVs == 1, isCharged);
    // Only the negative price is logged. Too few coins is an ordinary refusal and leaves the
    // console empty.
    EXPECT_EQ(coins.console.Take().empty(), price >= 0);
  }
}

// Each amount is a different power of two, so a wrong sum tells which grant went astray: 1 + 2 = 3
// paid, and 4 + 8 + 16 + 32 + 64 = 124 free.
TEST_F(CurrencyTest, OnlyPurchasesGivePaidCoins) {
  settings.sourceLibraryReward = 64;
  core.AddFromShop(1);
  core.AddFromSpecialOffer(2);
  core.AddFromChest(4);
  core.AddFromLeague(8);
  core.AddFromLevel(16);
  core.AddFromRewardProcessor(32);
  core.Add(CurrencySourcePreset::Library);
  EXPECT_EQ(Saved().balance.BalancePaid(), 3);
  EXPECT_EQ(Saved().balance.BalanceFree(), 124);
}

TEST_F(CurrencyTest, EmptyAndNegativeGrantsChangeNothing) {
  core.AddFromLevel(50);
  // A grant of 0 succeeds without an event, while a source with no amount in the settings is
  // refused without a log line.
  EXPECT_TRUE(core.AddFromShop(0));
  EXPECT_FALSE(core.Add(CurrencySourcePreset::Chest));
  EXPECT_EQ(console.Take(), "");
  EXPECT_FALSE(core.AddFromLevel(-20));
  EXPECT_THAT(console.Take(), HasSubstr("Invalid currency balance change, delta=-20, balance=50"));
  EXPECT_FALSE(core.Add(static_cast<CurrencySourcePreset>(9)));
  EXPECT_THAT(console.Take(), HasSubstr("CurrencyCore has invalid value for source, -1, 9"));
  EXPECT_EQ(events, (Totals{{0, 50}}));
}

// The cap has to hold for the stored amounts, not just for the total as it is read. Otherwise the
// parts would still add up to more than INT_MAX after 60 is spent, and the last event would show
// no drop.
TEST_F(CurrencyTest, TheBalanceSaturatesAndStillGoesDown) {
  settings.priceHintDefault = 60;
  core.AddFromLevel(INT_MAX - 10);
  core.AddFromShop(INT_MAX);
  core.Spend(CurrencySinkPreset::HintDefault);
  EXPECT_EQ(events, (Totals{{0, INT_MAX - 10}, {INT_MAX - 10, INT_MAX}, {INT_MAX, INT_MAX - 60}}));
}

TEST_F(CurrencyTest, TheFirstGiftWaitsUntilItHasAnAmountAndIsSavedWithItsMark) {
  // No amount is set yet. The refusal must not use up the gift, since the same call succeeds once
  // there is one.
  EXPECT_FALSE(firstEnter.ProcessFirstEnter());
  settings.sourceInitial = 200;
  settings.sourceDailyReward = 50;
  // The mark must already be in storage when the coins are announced. If it were saved later, a
  // stop in between would let the gift be given twice.
  const auto atFirstSave =
      core.BalanceChanged.Subscribe([&](int, int) { EXPECT_TRUE(Saved().initialRewardGiven); });
  EXPECT_TRUE(firstEnter.ProcessFirstEnter());
  EXPECT_FALSE(firstEnter.ProcessFirstEnter());
  // The first gift also takes the place of that day's daily gift, although a daily amount is set.
  EXPECT_FALSE(daily.IsRewardAvailable());
  EXPECT_EQ(events, (Totals{{0, 200}}));
}

TEST_F(CurrencyTest, TheDailyGiftComesOncePerCalendarDay) {
  settings.sourceDailyReward = 50;
  // After the correction an unreadable date counts as today's: the gift is withheld now and comes
  // on a later day.
  Data().lastDateDailyReward = "no date";
  daily.CorrectStoredDate();
  EXPECT_FALSE(daily.RewardDaily());
  // It is now 23:59 on the following day. Two minutes later a new date begins and the next gift is
  // due, though far less than 24 hours have passed.
  Pass(47h + 59min);
  daily.CorrectStoredDate();
  EXPECT_TRUE(daily.RewardDaily());
  EXPECT_FALSE(daily.RewardDaily());
  EXPECT_EQ(Saved().lastDateDailyReward, Data().lastDateDailyReward);
  Pass(2min);
  EXPECT_TRUE(daily.RewardDaily());
  EXPECT_EQ(core.Balance(), 100);
}

TEST_F(CurrencyTest, HintVideosAreCountedPerDayAndEndOnTheDayAfterAPurchase) {
  settings.limitNumsHintRV = 2;
  // The bound of 9 ends the loop even if the limit doesn't hold.
  const auto useAll = [&] {
    int videos = 0;
    while (videos < 9 && hints.TryUseRV()) ++videos;
    return videos;
  };
  EXPECT_EQ(useAll(), 0);
  settings.enableHintRV = true;
  Pass(23h);
  EXPECT_EQ(useAll(), 2);
  EXPECT_EQ(Saved().usedHintRVs, 2);
  // Midnight brings a fresh count only one hour after the last videos. The purchase falls on this
  // new day, which still allows its two; the day after allows none.
  Pass(1h);
  purchase.time = DateTimeWrapper::Now();
  EXPECT_EQ(useAll(), 2);
  Pass(24h);
  EXPECT_EQ(useAll(), 0);
}

TEST_F(CurrencyTest, TheWindowOfCoinVideosRunsFromTheLatestUse) {
  settings.enableRVButtonLimits = true;
  settings.limitNumsRV = 2;
  settings.limitHoursRV = 30;
  settings.sourceRV = 25;
  videos.Use();
  Pass(29h);
  videos.Use();
  videos.Use();
  EXPECT_EQ(core.Balance(), 50);
  EXPECT_EQ(Saved().usedRVs, 2);
  // The second use restarted the 30 hours: 30:00:00 less 2:54:51 leaves 27:05:09. Counted from the
  // first use, the window would be over by now.
  Pass(2h + 54min + 51s);
  EXPECT_EQ(videos.ResetTimeText(), "27:05:09");
  EXPECT_FALSE(videos.IsAvailable());
  settings.enableRVButtonLimits = false;
  EXPECT_TRUE(videos.IsAvailable());
  settings.enableRVButtonLimits = true;
  Pass(27h + 5min + 9s);
  EXPECT_TRUE(videos.IsAvailable());
  Pass(1h);
  // Past its end the window reads as zero, not as a negative time.
  EXPECT_EQ(videos.ResetTimeText(), "00:00:00");
}

// The wait is measured from now, so the text shows the 4 hours of the setting and not the distance
// to the stored date. After a day everything is available again, though the dates first stored
// would still lie ahead.
TEST_F(CurrencyTest, ADateFromAClockThatRanAheadCountsAsToday) {
  settings.sourceDailyReward = 50;
  settings.enableHintRV = settings.enableRVButtonLimits = true;
  settings.limitNumsHintRV = settings.limitNumsRV = 1;
  settings.limitHoursRV = 4;
  Data().lastDateDailyReward = Data().lastDateHintRV = "31122027";
  Data().lastDateRV = DateTimeWrapper::Now() + 9594h;
  Data().usedHintRVs = Data().usedRVs = 1;

  EXPECT_FALSE(daily.IsRewardAvailable());
  EXPECT_FALSE(hints.IsRVAvailable());
  EXPECT_FALSE(videos.IsAvailable());
  EXPECT_EQ(videos.ResetTimeText(), "04:00:00");
  Pass(24h);
  EXPECT_TRUE(daily.IsRewardAvailable());
  EXPECT_TRUE(hints.IsRVAvailable());
  EXPECT_TRUE(videos.IsAvailable());
}

TEST_F(CurrencyTest, AnUnknownTierPaysNothing) {
  settings.sourceLevels = {{10}, {15}};
  const CurrencyLevels won(config);
  EXPECT_EQ(won.GetCurrencyForTier(1), 15);
  // Tiers count from 0, so with two entries these are the nearest values outside either end.
  for (const int tier : {-1, 2}) {
    EXPECT_EQ(won.GetCurrencyForTier(tier), 0);
    EXPECT_THAT(console.Take(), HasSubstr("couldn't find source levels for tier " + std::to_string(tier)));
  }
}

}  // namespace

}  // namespace Tilvane
