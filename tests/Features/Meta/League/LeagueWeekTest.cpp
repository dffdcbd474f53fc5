/*
 * Takes a simulated player through league weeks by setting the clock, level, save and
 * configuration by hand. The usual path is to count wins, move the clock with SkipTime or SetDate,
 * call Look so that the passed time is taken in, and then read the week's start, the stars, the
 * opponents and the waiting result. A win is worth ten stars, and a full table has 50 places: the
 * player and 49 opponents. The simulation repeats these steps over many weeks and compares the
 * stars with those of the look before.
 */
#include <gmock/gmock.h>
#include <random>

#include "Features/Common/Device/DeviceDataProvider.h"
#include "Features/Meta/Bots/BotDataProvider.h"
#include "Features/Meta/League/LeagueSettings.h"
#include "Modules/Clock/DateTimeWrapper.h"
#include "Support/ConsoleLines.h"
#include "Support/Environment.h"
#include "Support/LeaguePlayer.h"
#include "Support/LiveConfigs.h"

namespace Tilvane {
namespace {

using enum LeagueId;
using enum LeagueResultState;
using std::chrono::days;
using std::chrono::hours;
using std::chrono::weeks;
using testing::Each;
using testing::Field;
using testing::HasSubstr;

std::string TextOf(const Velmora::DateTime& date) { return Velmora::ToText(date, "MM-dd HH:mm:ss"); }

TEST(LeagueWeekTest, TheStatusFollowsConfigurationProgressAndNews) {
  LeaguePlayer player;
  auto& config = LiveConfigs(player);
  EXPECT_EQ(player.League().Status(), FeatureStatus::UpdateAvailable);
  player.Week().SetHasShownTutorial();
  EXPECT_EQ(player.League().Status(), FeatureStatus::Active);

  // At level 10 the league still waits, and the win counted there brings no star. The next level
  // opens it.
  config.leagueData.activateAfterLevel = 10;
  player.User().UpdateLevelId(10);
  player.CountWins(1);
  EXPECT_EQ(player.League().Status(), FeatureStatus::Pending);
  EXPECT_EQ(player.League().StarsAmount(), 0);
  player.User().UpdateLevelId();
  EXPECT_EQ(player.League().Status(), FeatureStatus::Active);

  // Past the last level, an early one may be repeated.
  player.User().UpdateLevelId(100000);
  player.User().UserData().levelIdInMap = 3;
  EXPECT_EQ(player.League().Status(), FeatureStatus::Active);

  player.Get<DeviceDataProvider>().DeviceData().appearanceData.currentAppearance =
      Device::AppearanceType::Classic;
  EXPECT_EQ(player.League().Status(), FeatureStatus::Disabled);
}

TEST(LeagueWeekTest, ASegmentsBalanceComesFirst) {
  LeaguePlayer player;
  auto& config = LiveConfigs(player);
  const auto& settings = player.Get<ILeagueSettings>();
  // With segments on, a player without one has no league. Segment b has its own countdown of 2,
  // and an unlisted one falls back on the first entry with 1. Wooden is missing from both, so the
  // general balance itself is expected, hence the comparison of addresses.
  config.segmentationData.enabled = true;
  config.segmentationData.locale = {"EN"};
  config.leagueSegmentedData.leagueSegmentedInfoList = {{"a", {{"Gold", 1, {}}}}, {"b", {{"Gold", 2, {}}}}};
  EXPECT_FALSE(settings.IsAvailable());
  for (const auto& [segment, countdown] : {std::pair{"b", 2}, {"unlisted", 1}}) {
    player.User().SetPlayerSegmentedID(segment);
    EXPECT_TRUE(settings.IsAvailable());
    EXPECT_EQ(settings.GetBalanceForLeague(Gold)->penaltyCountdown, countdown);
    EXPECT_EQ(settings.GetBalanceForLeague(Wooden), &config.leagueData.leaguesBalance.front());
  }
}

TEST(LeagueWeekTest, AnUnknownLeagueInADamagedSaveCountsAsTheFirst) {
  LeaguePlayer player;
  player.Data().currentUserLeaguesBalance->id = LeagueId{7};
  player.SkipTime(weeks(1));
  player.Look();
  EXPECT_EQ(player.Data().currentUserLeaguesBalance->id, Wooden);
}

TEST(LeagueWeekTest, OpponentsStartAfterTwelveHoursAndFinishOnSaturday) {
  LeaguePlayer player({.date = "2026-03-08 06:00"});
  EXPECT_EQ(TextOf(player.Week().LeagueStartDate()), "03-08 00:00:00");
  EXPECT_EQ(TextOf(player.Week().LeagueEndDate()), "03-14 23:59:59");
  player.Data().leagueMembers.front().maxLevel = 120;
  // The 120 levels are spread evenly over the six days from Sunday 00:00: 13 of 144 hours give 10
  // whole levels, or 100 stars, and 72 hours give 60 levels. Before noon on Sunday the count is
  // held at 0. The fourth date goes back to Monday, where 24 hours would give 200, yet the 600
  // already reached stay.
  const std::pair<const char*, int> looks[] = {{"2026-03-08 11:59", 0},
                                               {"2026-03-08 13:00", 100},
                                               {"2026-03-11 00:01", 600},
                                               {"2026-03-09 00:00", 600},
                                               {"2026-03-14 00:01", 1200}};
  for (const auto& [date, stars] : looks) {
    player.SetDate(date);
    player.Look();
    EXPECT_EQ(player.Week().LeagueMembers().front().starsCount, stars) << date;
  }
}

TEST(LeagueWeekTest, ThePlaceDecidesTheNextLeague) {
  // The rows take both sides of each border: place 10 goes up and 11 stays, 40 stays and 41 goes
  // down. At the ends of the ladder the state is still reported, but the league remains the same.
  const struct {
    LeagueId from;
    int place;
    LeagueResultState state;
    LeagueId to;
  } cases[] = {{Gold, 10, Promoted, Platinum}, {Gold, 11, Stayed, Gold},      {Gold, 40, Stayed, Gold},
               {Gold, 41, Demoted, Silver},    {Mythic, 1, Promoted, Mythic}, {Wooden, 50, Demoted, Wooden}};
  LeaguePlayer player;
  for (const auto& [from, place, state, to] : cases) {
    SCOPED_TRACE(place);
    player.Data().currentUserLeaguesBalance->id = from;
    // The others are level with the player, who wins ties.
    for (int i = 0; LeagueMember & bot : player.Data().leagueMembers)
      bot = {"", 0, 0, ++i < place ? 1 : 0, true};
    player.SkipTime(weeks(1));
    player.Look();
    const LeagueResult& result = *player.Week().LeagueResult();
    EXPECT_EQ(std::tuple(result.userPlace, result.resultState, result.resultLeagueId),
              std::tuple(place, state, from));
    EXPECT_EQ(result.resultMembers.size(), 5);
    EXPECT_EQ(player.Week().CurrentLeagueId(), to);
    // A result that is still waiting would keep the next row's week from moving the player.
    player.Week().ResetRequiredLeagueResultScreen();
  }
}

TEST(LeagueWeekTest, AnUnseenResultMovesThePlayerOnceAndWaits) {
  LeaguePlayer player;
  player.CountWins(30);
  player.League().IncreaseRewardedLevelCounter();
  // Nobody looks during these weeks, so CountWins itself has to close the old one before it
  // counts. The five wins then give 50 stars, with nothing left of the earlier 300.
  player.SkipTime(weeks(3));
  player.CountWins(5);  // enough to stay, and counted for the new week
  EXPECT_EQ(player.League().StarsAmount(), 50);
  EXPECT_EQ(TextOf(player.Week().LeagueStartDate()), "03-29 00:00:00");
  player.Look();
  player.SkipTime(weeks(1));
  player.Look();
  // The first result has moved the player from Wooden to Bronze and still waits, so the second
  // ended week neither replaces it nor moves the player again.
  EXPECT_EQ(player.Week().CurrentLeagueId(), Bronze);
  EXPECT_TRUE(player.League().IsResultPositiveToShowOnMainScreen());
  EXPECT_EQ(player.Week().LeagueResult()->resultLeagueId, Wooden);
  player.Week().ResetRequiredLeagueResultScreen();
  EXPECT_FALSE(player.Week().RequiredLeagueResultScreen()) << "The further week has changed nothing.";
}

// An hour without a win is idle time, and the best opponents aim at 20 levels.
PlayerSetup WithQuickPenalty(std::string date) {
  return {.date = std::move(date), .configure = [](auto& config) {
            config.leagueData.leaguesBalance.front() = {"Wooden", 3600, {{0, 10}, {10, 20}, {20, 40}}};
          }};
}

TEST(LeagueWeekTest, ThePenaltyComesOnceAWeekAndOnlyAfterAWin) {
  LeaguePlayer player(WithQuickPenalty("2026-03-08 12:00"));
  const auto targetAfter = [&](hours pause) {
    player.SkipTime(pause);
    player.Look();
    return player.Week().LeagueMembers().back().maxLevel;
  };
  player.League().IncreaseRewardedLevelCounter();
  EXPECT_EQ(targetAfter(hours(2)), 20);
  player.CountWins(14);
  EXPECT_EQ(targetAfter(hours(0)), 20);
  // The penalty lifts the target from 20 to 35: 20, the 14 wins and the one rewarded level. Two
  // more idle hours add nothing in the same week.
  EXPECT_EQ(targetAfter(hours(2)), 35);
  EXPECT_EQ(targetAfter(hours(2)), 35);

  // The new week's opponents start from 20 and can be penalised again, this time to 20 + 14 = 34,
  // as no rewarded level was added.
  EXPECT_EQ(targetAfter(weeks(1)), 20);
  player.CountWins(14);
  EXPECT_EQ(targetAfter(hours(2)), 34);
}

TEST(LeagueWeekTest, TimeAfterTheWeeksEndIsNotIdle) {
  LeaguePlayer player(WithQuickPenalty("2026-03-14 23:30"));
  // Only 30 minutes of the week are left, less than the idle hour that brings the penalty. The
  // first opponent therefore ends with 20 levels, or 200 stars, and not with 34 levels.
  player.CountWins(14);
  player.SetDate("2026-03-15 08:00");
  player.Look();
  EXPECT_EQ(player.Week().LeagueResult()->resultMembers.front().starsCount, 200);
}

TEST(LeagueWeekTest, ALeagueWithoutABalanceIsNotEntered) {
  LeaguePlayer player;
  auto& balances = LiveConfigs(player).leagueData.leaguesBalance;
  // Bronze loses its balance here, so 30 wins cannot lead there. The added range must not add
  // opponents either.
  balances.resize(1);
  balances.front().levelRanges.push_back({20, 30});  // an eighth
  player.CountWins(30);
  player.SkipTime(weeks(1));
  player.Look();
  EXPECT_EQ(player.Week().CurrentLeagueId(), Wooden);
  EXPECT_EQ(player.Week().LeagueMembers().size(), 49);
}

TEST(LeagueWeekTest, AClockThatIsPutBackBringsNoResult) {
  LeaguePlayer player({.date = "2027-06-01 12:00"});
  player.CountWins(30);
  // The running week starts more than a year after the new date, so it is moved to the week of
  // 03-08. It has not ended, hence no result, and its 300 stars stay.
  player.SetDate("2026-03-10 12:00");
  player.Look();
  EXPECT_EQ(TextOf(player.Week().LeagueStartDate()), "03-08 00:00:00");
  EXPECT_FALSE(player.Week().LeagueResult());
  EXPECT_EQ(player.League().StarsAmount(), 300);

  player.SetDate("2026-03-14 23:59");
  player.SkipTime(std::chrono::seconds(59));
  player.Wait(0.3);
  player.Look();
  EXPECT_FALSE(player.Week().LeagueResult()) << "The last second belongs to the week.";

  // The second date is five hours before the start of the new week, which is kept all the same.
  // Going back to the old week would let it end twice.
  for (const char* date : {"2026-03-15 01:00", "2026-03-14 19:00"}) {  // a flight west
    player.SetDate(date);
    player.Look();
    EXPECT_EQ(TextOf(player.Week().LeagueStartDate()), "03-15 00:00:00");
    EXPECT_EQ(player.League().StarsAmount(), 0);
  }
}

TEST(LeagueWeekTest, AWeekWithoutOpponentsGetsThemAtTheNextLook) {
  // Hands out names when the test wants it. The first request is answered at once; later ones wait
  // for ResumeAll and read the names after that, so the test can swap them while a request is
  // open. Declared before the player, it outlives it.
  struct : IBotDataProvider {
    Engine::Task<Nicknames> GetBotListForLeague(LeagueId) override {
      ++requests;
      if (requests > 1) co_await arrival.Wait();
      co_return names;
    }
    Engine::Task<Nicknames> GetBotListForRace() override { co_return names; }
    Nicknames names = std::vector<std::string>(49, "Pip");
    int requests = 0;
    Engine::WaitList arrival;
  } lists;
  LeaguePlayer player({.install = [&](auto& builder) { builder.template Replace<IBotDataProvider>(lists); }});
  ConsoleLines console;
  player.SkipTime(weeks(1));
  const auto names = std::exchange(lists.names, std::nullopt);
  player.CountWins(2);
  lists.arrival.ResumeAll();
  EXPECT_EQ(lists.requests, 2);
  EXPECT_TRUE(player.Week().LeagueMembers().empty());
  EXPECT_THAT(console.Take(), HasSubstr("opponents can't be generated"));

  lists.names = names;
  player.League().UpdateFeatureStatus();
  lists.arrival.ResumeAll();
  EXPECT_EQ(player.Week().LeagueMembers().size(), 49);
  EXPECT_THAT(player.Week().LeagueMembers(), Each(Field(&LeagueMember::starsCount, 0)));
  EXPECT_EQ(player.League().StarsAmount(), 20);
}

// The simulations play week after week with kills and a clock that jumps. TILVANE_WEEKS=104 plays two years.
int WeekCount() { return FromEnvironment("TILVANE_WEEKS", 7); }

// A way of playing and what must come of it: the best league reached by the deadline has to be at
// least the goal. A run shorter than the deadline is held to the goal too, as with Keen, whose 13
// weeks exceed the default run of 7.
struct Habit {
  const char* name;
  int levelsPerDay;
  int deadlineInWeeks;
  LeagueId goal;
};

class LeagueSimulationTest : public testing::TestWithParam<Habit> {
 protected:
  // Plays one day, counted from 0 on Sunday. The jump leads to a random day from 0 to 6 of the
  // same week, on day 5 for example by -5 to +1, so it ends no week. The second jump undoes it and
  // adds a day. On day 6 that crosses into the next week, so no comparison of stars may follow it
  // here.
  void PlayDay(int day) {
    player.CountWins(GetParam().levelsPerDay);
    SometimesKill();
    ExpectNobodyHasFallen();
    const days jump(static_cast<int>(random() % 7) - day);
    player.SkipTime(jump);
    ExpectNobodyHasFallen();
    player.SkipTime(days(1) - jump);
  }

  void SometimesKill() {
    if (random() % 20 != 0) return;
    player.Wait(0.02);  // the frame's end saves
    player.Kill();
    player.Launch();
  }

  // Long enough to be paid for a waiting result.
  void Visit() {
    Engine::TaskScope open;
    open.Start(player.League().ShowLeagueScreen("main"));
    player.Wait(0.05);
  }

  // Moves the clock, and collects the result if that has ended a week.
  void JumpAndVisit(days jump) {
    const Velmora::DateTime oldStart = player.Week().LeagueStartDate();
    const LeagueId league = player.Week().CurrentLeagueId();
    const int oldStars = player.League().StarsAmount();
    const std::size_t results = player.Events().Of("g_league_update").size();
    player.SkipTime(jump);
    player.Look();
    const bool hasEnded = player.Week().LeagueStartDate() > oldStart;
    if (hasEnded) {
      CollectResult(league);
      EXPECT_EQ(player.League().StarsAmount(), 0);
    } else {
      EXPECT_EQ(std::pair(player.Week().CurrentLeagueId(), player.League().StarsAmount()),
                std::pair(league, oldStars));
      EXPECT_FALSE(player.Week().RequiredLeagueResultScreen());
    }
    EXPECT_EQ(player.Events().Of("g_league_update").size(), results + hasEnded);
    // A start that has moved, forwards or backwards, means that the opponents begin anew, so their
    // old counts are no measure any more.
    if (player.Week().LeagueStartDate() != oldStart) stars.assign(50, 0);
    ExpectNobodyHasFallen();
  }

  // Compares by position, the player first and then the opponents in list order, and keeps the new
  // counts for the next call.
  void ExpectNobodyHasFallen() {
    player.Look();
    std::vector<int> now{player.League().StarsAmount()};
    for (const LeagueMember& bot : player.Week().LeagueMembers()) now.push_back(bot.starsCount);
    ASSERT_EQ(now.size(), 50);
    EXPECT_THAT(now, testing::Pointwise(testing::Ge(), std::exchange(stars, now)));
  }

  // Needs the league in which the week was played, so callers read it before a visit or look can
  // move the player. Two visits must pay no more than one. The coins are found at the league's id
  // divided by ten: id 30 would read entry 3.
  void CollectResult(LeagueId league) {
    const int hints = player.Hints(), coins = player.Coins();
    Visit();
    Visit();
    const LeagueResult& result = *player.Week().LeagueResult();
    const bool isPromoted = result.resultState == Promoted;
    const int prize = LiveConfigs(player).currencyData.sourceLeagues[std::to_underlying(league) / 10];
    EXPECT_EQ(player.Week().CurrentLeagueId(), GetNextLeagueId(result.resultState, league));
    EXPECT_EQ(player.Hints() - hints, !isPromoted ? 0 : league == Mythic ? 5 : 3);
    EXPECT_EQ(player.Coins() - coins, isPromoted ? prize : 0);
    stars.assign(50, 0);
  }

  LeaguePlayer player{{.date = "2026-03-08 18:00", .width = 108, .height = 234}};
  std::mt19937 random{1};
  std::vector<int> stars = std::vector<int>(50);
};

TEST_P(LeagueSimulationTest, EveryWeekIsFairAndPaysOnce) {
  LeagueId best = Wooden;
  for (int week = 1; week <= WeekCount() && !HasFailure(); ++week) {
    SCOPED_TRACE(week);
    for (int day = 0; day < 7; ++day) PlayDay(day);
    CollectResult(player.Week().CurrentLeagueId());
    EXPECT_EQ(player.Events().Of("g_league_update").size(), week);
    if (week <= GetParam().deadlineInWeeks) best = std::max(best, player.Week().CurrentLeagueId());
  }
  EXPECT_GE(best, GetParam().goal);
}

TEST_P(LeagueSimulationTest, AClockThatIsWeeksOffPaysNoWinTwiceAndStopsNoWeek) {
  for (int day = 0; day < 7 * WeekCount() && !HasFailure(); ++day) {
    SCOPED_TRACE(day);
    // On about one day in eight the clock is wrong by up to 30 days either way while the wins are
    // made. The second jump, one day less the error, leads to the correct next day.
    const days error(random() % 8 == 0 ? static_cast<int>(random() % 61) - 30 : 0);
    JumpAndVisit(error);
    player.CountWins(GetParam().levelsPerDay);
    SometimesKill();
    JumpAndVisit(days(1) - error);
    EXPECT_LE(player.Week().LeagueStartDate(), Velmora::DateTimeWrapper::Now() + days(1));
  }
}

INSTANTIATE_TEST_SUITE_P(Habits, LeagueSimulationTest,
                         testing::Values(Habit{"Idle", 0, 0, Wooden}, Habit{"Casual", 3, 4, Silver},
                                         Habit{"Keen", 15, 13, Mythic}),
                         [](const auto& habit) { return habit.param.name; });

}  // namespace
}  // namespace Tilvane
