/*
 * Checks the wrapper that supplies the current time, its limits for daily dates, and the reading,
 * writing and counting of dates. The fixture sets a fixed time zone and puts back the process-wide
 * latest daily date afterwards. Most tests that need a known moment install a loop's wall time as
 * the device clock, which holds until the returned handle is destroyed. A fake server supplies the
 * time that takes precedence once it is known.
 */
#include <array>
#include <gtest/gtest.h>
#include <stdlib.h>
#include <time.h>

#include "Engine/Loop/Loop.h"
#include "Modules/Clock/DateTimeExtensions.h"
#include "Modules/Clock/DateTimeWrapperInitializer.h"

namespace Velmora {
namespace {

using namespace std::chrono;

// Zero stands for a time not yet known. An update sets the time and finishes without suspending,
// so no loop has to run for it.
class FakeServerTime : public IServerTime {
 public:
  ServerTimeStatus Status() const override { return ServerTimeStatus::Synced; }
  ServerTimeCachingStatus CachingStatus() const override {
    return centiseconds != 0 ? ServerTimeCachingStatus::UsingNewCache : ServerTimeCachingStatus::NotCached;
  }
  void StopUpdate() override {}
  std::int64_t GetServerUtcTimeCentiseconds() override { return centiseconds; }
  Engine::Task<ServerTimeUpdateResult> UpdateServerTimeAsync(std::shared_ptr<IRequestRetryService>) override {
    // In hundredths of a second, this is 1735689600 seconds, or 2025-01-01 00:00 UTC.
    centiseconds = 173'568'960'000;
    co_return {ServerTimeUpdateStatus::Updated, centiseconds};
  }
  std::int64_t centiseconds = 0;
};

class ClockTest : public testing::Test {
 protected:
  // In the POSIX notation the sign is reversed: UTC-2 is two hours ahead of UTC.
  ClockTest() { SetZone("UTC-2"); }
  ~ClockTest() override {
    SetZone("UTC");
    DateTimeWrapper::SetLatestAvailableDailyDate(_lastDay);
  }
  static void SetZone(const char* zone) {
    setenv("TZ", zone, 1);
    tzset();
  }
  static DateTime At(const char* text) { return ParseDateTime(text, "yyyy-MM-dd HH:mm").value(); }

 private:
  // Initialized before the constructor's body and so before any test can change the date, which
  // lets the destructor restore it.
  DateTime _lastDay = DateTimeWrapper::LatestAvailableDailyDate();
};

TEST_F(ClockTest, ShowsTheServersTimeOnceItIsKnown) {
  Engine::Loop loop(1'700'000'000);
  FakeServerTime server;
  {
    const Disposable device = DateTimeWrapper::SetDeviceClock(loop.WallTime());
    DateTimeWrapperInitializer initializer(server);
    // The loop's 1700000000 seconds are 22:13:20 UTC on 14 November, so the zone's two hours
    // already lead into the next day.
    EXPECT_EQ(ToText(DateTimeWrapper::Now(), "yyyy-MM-dd HH:mm:ss"), "2023-11-15 00:13:20");
    initializer.Initialize();
    EXPECT_EQ(DateTimeWrapper::Now(), At("2025-01-01 02:00"));
    // The daily date is held at the first one available, 1 February 2025, although the server's
    // day is a month earlier.
    EXPECT_EQ(DateTimeWrapper::TodayDaily(), At("2025-02-01 00:00"));
    // A negative server time is not used, and the device clock counts again.
    server.centiseconds = -5;
    EXPECT_EQ(DateTimeWrapper::Today(), At("2023-11-15 00:00"));
  }
  // With the block's objects gone, the time comes from the machine's own clock, so only a lower
  // bound can be checked.
  EXPECT_GT(DateTimeWrapper::Now(), At("2025-01-01 02:00"));
}

TEST_F(ClockTest, CountsWholeSeconds) {
  Engine::Loop loop(1'700'000'000);
  const auto installed = DateTimeWrapper::SetDeviceClock(loop.WallTime());
  const DateTime start = DateTimeWrapper::Now();
  // Fractions are cut toward zero: -2.5 becomes -2, and 90.9 below becomes 90.
  EXPECT_EQ(DateTimeWrapper::GetSecondsFrom(start + 2500ms), -2);
  // The default date lies in year 1, more seconds ago than an int can hold, so the result stops at
  // the maximum instead of wrapping.
  EXPECT_EQ(DateTimeWrapper::GetSecondsFrom(DateTime()), std::numeric_limits<int>::max());
  loop.Advance(90.9);
  EXPECT_EQ(DateTimeWrapper::GetSecondsFrom(start), 90);
}

TEST_F(ClockTest, KeepsDailyDatesWithinTheContent) {
  // The limit is a day, not a moment: 18:30 on the last day is still in range, while ten minutes
  // into the next day falls back to midnight of the last.
  DateTimeWrapper::SetLatestAvailableDailyDate(At("2026-12-31 00:00"));
  for (const auto& [date, clamped] : {std::pair{"2025-01-31 23:59", "2025-02-01 00:00"},
                                      {"2025-02-01 00:00", "2025-02-01 00:00"},
                                      {"2026-12-31 18:30", "2026-12-31 18:30"},
                                      {"2027-01-01 00:10", "2026-12-31 00:00"}}) {
    EXPECT_EQ(DateTimeWrapper::ClampDaily(At(date)), At(clamped));
    // One side must be a std::string, since comparing two const char pointers would compare
    // addresses.
    EXPECT_EQ(DateTimeWrapper::IsInDailyRange(At(date)), date == std::string(clamped));
  }
}

TEST_F(ClockTest, DatesAreWrittenAndReadExactly) {
  const DateTime date = At("2025-02-01 09:05") + 7s + 45ms;
  EXPECT_EQ(ToDailyString(date), "01022025");
  EXPECT_EQ(ToAnalyticsString(date, true), "2025/02/01 09:05:07");
  EXPECT_EQ(ToAnalyticsString(date, false), "2025/02/01");
  EXPECT_EQ(ToText(date, "yyyy_MM_dd_T_HH_mm_ss_fff"), "2025_02_01_T_09_05_07_045");
  EXPECT_EQ(ToDateTime("2025-02-01T09:05:07.045"), date);
  EXPECT_EQ(StringToDateTime("01.02.2025", ChestQuestDateFormat), date.Date());
  // The text must match the format in full. Missing zeros, a trailing space, a short year, a sign,
  // other separators and days that do not exist all give the default date.
  for (const char* text :
       {"", "1.2.2025", "01.02.2025 ", "01.02.202", "31.02.2025", "01/02/2025", "-1.02.2025", "01.02.0000"}) {
    EXPECT_EQ(StringToDateTime(text, ChestQuestDateFormat), DateTime()) << text;
  }

  Engine::Loop loop(1'750'000'000);
  const auto installed = DateTimeWrapper::SetDeviceClock(loop.WallTime());
  // 31 February does not exist, so the present daily time is returned. The loop stands still,
  // which makes both readings equal.
  EXPECT_EQ(ToDailyTime("31022025"), DateTimeWrapper::NowDaily());
}

TEST_F(ClockTest, CountsDaysAndMonths) {
  // A date has the same index in every year. 1 March is 60 in a leap year and also in 2025, where
  // 59 is skipped, so 31 December is 365 in both.
  for (const auto& [date, index] : {std::pair{"2024-02-29 00:00", 59},
                                    {"2025-02-28 00:00", 58},
                                    {"2025-03-01 23:00", 60},
                                    {"2024-03-01 00:00", 60},
                                    {"2025-12-31 00:00", 365}}) {
    EXPECT_EQ(ToDailyIndex(At(date)), index) << date;
  }
  // Only the calendar months count, not the days, and the order of the dates does not matter:
  // November to January is 2.
  EXPECT_EQ(MonthDifference(At("2026-01-15 00:00"), At("2025-11-30 00:00")), 2);
  EXPECT_EQ(MonthDifference(At("2025-11-30 00:00"), At("2026-01-15 00:00")), 2);
  const auto february = AllDatesInMonth(At("2024-02-10 12:00"));
  ASSERT_EQ(february.size(), 29);
  EXPECT_EQ(february.back(), At("2024-02-29 00:00"));
}

}  // namespace
}  // namespace Velmora
