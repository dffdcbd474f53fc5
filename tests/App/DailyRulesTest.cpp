/*
 * Checks how a saved record and the clock decide what a calendar date offers, when a completed
 * month earns its reward, and that the shipped level files cover the whole range of dates. The
 * first test takes its rules from a running player, the second builds them straight from a record
 * and a date. In both, the rules feed a CalendarMonth, and the assertions read its days. The other
 * two work on the manager's registrations and on the level files. Dates in a record run day,
 * month, year, while the tests' own dates begin with the year.
 */
#include <gmock/gmock.h>
#include <set>

#include "Features/Common/Content/LevelsContainer.h"
#include "Features/Modes/Daily/CalendarMonth.h"
#include "Features/Modes/Daily/DailyChallengeLevelsContainer.h"
#include "Features/Modes/Daily/DailyChallengeManager.h"
#include "Modules/Clock/DateTimeExtensions.h"
#include "Modules/Clock/DateTimeWrapper.h"
#include "Support/LiveConfigs.h"
#include "Support/MenuPlayer.h"

namespace Tilvane {
namespace {

using testing::ElementsAre;
using Velmora::DateTime;
using Velmora::DateTimeWrapper;

// Text that does not parse makes value() throw, so a mistyped date ends the test instead of being
// compared as some other day.
DateTime Date(std::string_view text) { return Velmora::ParseDateTime(text, "yyyy-MM-dd").value(); }

TEST(DailyRulesTest, ADateHasItsStateAndItsLevels) {
  MenuPlayer player;
  auto& daily = player.Get<DailyChallengeManager>();
  // Four successive days, each with another kind of entry: the first visit on the 10th, a
  // completed day on the 11th, an unlocked one on the 12th and one in progress on the 13th.
  daily.Persistent() = {.firstDay = "10022028",
                        .completedDates = {"11022028"},
                        .progressByDates = {{"13022028", {.stage = 1}}},
                        .adsUnlockedDays = {"12022028"}};
  using enum DayState;
  // Where record and clock disagree, the rows fix which wins: with the clock at 5 February, the
  // 10th is Future although it was visited, but the 11th stays Done. Today is also kept within the
  // dates that have levels: a clock at 1 January 2029 still suggests 31 December 2028, and one at
  // 1 June 2024 suggests 1 February 2025.
  const struct {
    const char *why, *clock, *date;
    DayState state;
    // Independent of the state: Missed and Future dates load their levels too. It is false just in
    // the rows whose date lies outside the range.
    bool isSuggested = false, hasLevels = true;
  } cases[] = {
      {"before the first visit", "2028-02-20", "2028-02-09", Open},
      {"the first visit", "2028-02-20", "2028-02-10", Missed},
      {"the first visit, today", "2028-02-10", "2028-02-10", Open, true},
      {"done", "2028-02-20", "2028-02-11", Done},
      {"done today", "2028-02-11", "2028-02-11", Done},
      {"unlocked", "2028-02-20", "2028-02-12", Open},
      {"begun", "2028-02-20", "2028-02-13", Begun},
      {"yesterday", "2028-02-20", "2028-02-19", Missed},
      {"today", "2028-02-20", "2028-02-20", Open, true},
      {"tomorrow", "2028-02-20", "2028-02-21", Future},
      {"a leap day", "2028-02-29", "2028-02-29", Open, true},
      {"a past leap day", "2028-03-01", "2028-02-29", Missed},
      {"the last day", "2028-12-31", "2028-12-31", Open, true},
      {"the last day stays today", "2029-01-01", "2028-12-31", Open, true},
      {"the day after", "2029-01-01", "2029-01-01", Future, false, false},
      {"set back before the first visit", "2028-02-05", "2028-02-04", Open},
      {"set back: the first visit", "2028-02-05", "2028-02-10", Future},
      {"set back: done stays done", "2028-02-05", "2028-02-11", Done},
      {"set back before the first day", "2024-06-01", "2025-02-01", Open, true},
      {"the day before the first", "2025-02-01", "2025-01-31", Open, false, false},
  };
  for (const auto& row : cases) {
    // Half an hour before midnight, so that a rule comparing moments instead of whole days would
    // show up: 23:30 on the 20th must still count as the 20th.
    player.SetDate(row.clock + std::string(" 23:30"));
    const CalendarMonth month(daily.Rules(), Date(row.date));
    const auto day = std::ranges::find(month.Days(), Date(row.date), &CalendarDay::date);
    ASSERT_NE(day, month.Days().end()) << row.why;
    EXPECT_EQ(day->state, row.state) << row.why;
    EXPECT_EQ(day->isSuggested, row.isSuggested) << row.why;
    EXPECT_EQ(player.Get<DailyChallengeLevelsContainer>().TryLoadLevel(day->date), row.hasLevels) << row.why;
  }

  player.SetDate("2028-02-20 12:00");
  // The 20th has levels in the table above, so it is the time of day, 12:00, that makes this
  // lookup fail. Callers have to pass a bare date.
  EXPECT_FALSE(player.Get<DailyChallengeLevelsContainer>().TryLoadLevel(DateTimeWrapper::Now()));
  // The 19th was Missed in the table with the clock on this same day, so the answer hangs on the
  // live config as well as on the record.
  LiveConfigs(player).dailyData.isAdsOnForMissedDays = false;
  EXPECT_FALSE(daily.Rules().IsMissedDate(Date("2028-02-19")));
}

TEST(DailyRulesTest, WeeksBeginOnSundayAndTheClosestPlayableDayIsChosen) {
  Record::DailyChallengeData record{.completedDates = {"03052025", "02052025"}};
  // The rules refer to the record and do not copy it: the date pushed into it further down changes
  // the answer of this same object.
  const DailyRules rules{record, Date("2025-05-03")};
  // Cells count from 0 at the Sunday of the first week. 1 June 2025 is a Sunday, so it has cell 0.
  // 1 March is a Saturday in cell 6, which puts the 31st at 6 + 30 = 36.
  EXPECT_EQ(CalendarMonth(rules, Date("2025-06-15")).Days().front().cell, 0);
  EXPECT_EQ(CalendarMonth(rules, Date("2025-03-01")).Days().back().cell, 36);

  const auto closest = [&](const char* date) {
    CalendarMonth month(rules, Date(date));
    month.ChooseClosest();
    // Day numbers begin at 1, so 0 can stand for a month without a choice.
    return month.Chosen() ? month.Chosen()->number : 0;
  };
  // Today is 3 May, so April's closest day is its last. In May the 3rd and 2nd are done, which
  // leaves the 1st. Once that is done too, only later days remain, and none is chosen.
  EXPECT_EQ(closest("2025-04-01"), 30);
  EXPECT_EQ(closest("2025-05-01"), 1);
  record.completedDates.push_back("01052025");
  EXPECT_EQ(closest("2025-05-01"), 0);
}

TEST(DailyRulesTest, AMonthCompletedWhileTheGalleryWasOffIsGrantedAtALaterStart) {
  bool isGalleryOn = true;
  MenuPlayer player({.configure = [&](auto& configs) { configs.galleryData.enabled = isGalleryOn; }});
  player.User().UpdateLevelId(3);
  player.Launch();
  // The check for old rewards has already run by now, so the grant at the end must not depend on
  // this flag being unset.
  EXPECT_TRUE(player.User().UserData().dailyData.hasCheckedOldRewards);

  isGalleryOn = false;
  player.Launch();
  auto& daily = player.Get<DailyChallengeManager>();
  for (const DateTime& day : AllDatesInMonth(Date("2025-02-01"))) {
    // True comes only with the day that fills the month, here the last of 28. Registering it again
    // returns false and is not counted, hence the total of 28 + 1 = 29 below.
    EXPECT_EQ(daily.RegisterDateAsCompleted(day), day == Date("2025-02-28"));
  }
  EXPECT_FALSE(daily.RegisterDateAsCompleted(Date("2025-02-28")));
  daily.RegisterDateAsCompleted(Date("2025-03-01"));
  EXPECT_EQ(daily.CalcTotalCompletedLevels(), 29);
  EXPECT_THAT(player.User().UserData().rewardsGalleryData.rewardIds, ElementsAre());

  isGalleryOn = true;
  player.Launch();
  // March has a single completed day and adds nothing.
  EXPECT_THAT(player.User().UserData().rewardsGalleryData.rewardIds, ElementsAre("dc_02_25"));
}

// LevelsTest plays every level of these libraries to its end.
TEST(DailyRulesTest, EveryDateHasThreeSoundLevelsInEveryLanguage) {
  MenuPlayer player;
  const Engine::Catalog catalog(ShippedAssets());
  // Both ends count, hence the + 1: 334 days of 2025, twice 365, and 366 of the leap year 2028
  // make 1430.
  const auto days =
      (DateTimeWrapper::LatestAvailableDailyDate() - Date("2025-02-01")) / std::chrono::days(1) + 1;
  ASSERT_EQ(DateTimeWrapper::LatestAvailableDailyDate(), Date("2028-12-31"));
  LevelsContainer container;
  ASSERT_TRUE(Velmora::FromJson(catalog.ReadText(DailyLevelsContainerKey), container));
  for (const std::string& locale : LiveConfigs(player).dailyData.locale) {
    const auto files = std::ranges::find(container.localLevels, locale, &LocalLevelData::localeId);
    ASSERT_NE(files, container.localLevels.end()) << locale;
    const LevelList levels(catalog.ReadText(files->levelDataRef), catalog.ReadText(files->levelMapRef));
    EXPECT_THAT(levels.MissingIds(), ElementsAre()) << locale;
    EXPECT_EQ(levels.Count(), days * DailyChallengeLevelsContainer::LevelsPerDay) << locale;

    // The map repeats its levels, and reading one takes long under the sanitizers.
    std::vector<std::string> ids;
    // Read a second time as a bare list, because a LevelList is addressed by index, and an index
    // does not tell which levels are the same.
    ASSERT_TRUE(Velmora::FromJson(catalog.ReadText(files->levelMapRef), ids));
    std::set<std::string> checked;
    for (int index = 0; index < levels.Count(); ++index) {
      if (!checked.insert(ids[static_cast<std::size_t>(index)]).second) continue;
      const auto level = levels.Read(index);
      ASSERT_TRUE(level && level->IsSound()) << locale << " " << index;
    }
  }
}

}  // namespace
}  // namespace Tilvane
