/*
 * Plays a race on each scheduled weekend and measures how often a given way of playing wins a
 * chest. Constructing a Racer does the whole run: it goes through weeks, days and sessions, and
 * visits the race before the levels of a session and after each one. It keeps its own account of
 * coins, hints and progress and compares it with the game's on the way. The tests then read the
 * shares of the places.
 */
#include <iostream>
#include <set>

#include "Modules/Clock/DateTimeWrapper.h"
#include "Support/Environment.h"
#include "Support/RacePlayer.h"

// Plays weekend after weekend with the shipped balance, with kills and a clock that jumps.
// TILVANE_RACES=1000 makes it a long run.
namespace Tilvane {
namespace {

using namespace std::chrono_literals;
using std::chrono::minutes;

const Velmora::DateTime FirstFriday{std::chrono::local_days(2026y / 3 / 6)};

int RaceCount() { return FromEnvironment("TILVANE_RACES", 60); }

// Day 0 is the week's Friday, so -1 is the Thursday before it and 3 the Monday after.
Velmora::DateTime DayOf(int week, int day) { return FirstFriday + std::chrono::days(7 * week + day); }

PlayerSetup WithWeeklyRaces() {
  return {.date = "2026-03-05 12:00", .configure = [](Config::RemoteConfigs& config) {
            config.raceDataRemake.minLevelProgressToStart = 1;
            auto& schedule = config.raceDataRemake.raceScheduleDates;
            schedule.clear();
            for (int week = 0; week < RaceCount(); ++week) {
              schedule.push_back({std::to_string(week), Velmora::ToText(DayOf(week, 0), "dd.MM.yyyy"),
                                  Velmora::ToText(DayOf(week, 2), "dd.MM.yyyy")});
            }
          }};
}

class Racer : public RacePlayer {
 public:
  // Each day has that many sessions between 8:00 and 22:00.
  Racer(int sessions, int levelsPerSession)
      : RacePlayer(WithWeeklyRaces()), _sessions(sessions), _levels(levelsPerSession) {
    _random.Seed(7);
    _coins = Coins();
    _hints = Hints();
    for (int week = 0; week < RaceCount() && !testing::Test::HasFailure(); ++week) PlayWeek(week);
    EXPECT_EQ(_races, RaceCount());
    EXPECT_EQ(std::ssize(Events().Of("g_race_finish")), RaceCount());
    std::cout << sessions * levelsPerSession << " levels a day: a chest in " << ChestShare() * 100
              << " % of the races, the first in " << ShareOfPlace(1) * 100 << " %\n";
  }

  double ShareOfPlace(int place) { return static_cast<double>(_wins[place]) / _races; }
  double ChestShare() { return ShareOfPlace(1) + ShareOfPlace(2) + ShareOfPlace(3); }

 private:
  void PlayWeek(int week) {
    // The level won on Thursday lets Friday's first visit start a race, even for a player who wins
    // no more.
    GoTo(DayOf(week, -1) + 12h);
    WinLevels(1);
    // Three sessions get 840 / 3 = 280 minutes each. Five levels take 25 of them, so the start is
    // drawn from the first 255; the levels must fit into the slot. Monday is played too, because a
    // race accepted on Sunday evening can run until then.
    const int slot = 14 * 60 / _sessions;
    for (int day = 0; day < 4; ++day) {
      for (int session = 0; session < _sessions; ++session) {
        PlaySession(DayOf(week, day) + 8h + minutes(session * slot + _random.NextInt(0, slot - 5 * _levels)));
      }
    }
    EXPECT_EQ(Look(), RaceState::Disabled) << "week " << week;
  }

  void PlaySession(Velmora::DateTime time) {
    if (_random.NextInt(0, 40) == 0) {
      // A clock that is wrong by up to three hours, and is then put right.
      GoTo(time + minutes(_random.NextInt(-180, 180)));
      Visit();
    }
    GoTo(time);
    // The chance falls as the sessions grow in number, so a day has about the same one, near 1 in
    // 60.
    if (_random.NextInt(0, 60 * _sessions) == 0) {
      Wait(0.02);
      Kill();
      Launch();
    }
    Visit();
    for (int level = 0; level < _levels; ++level) {
      SkipTime(5min);
      WinLevels(1);
      Visit();
    }
  }

  // What the menu and the win screen do.
  void Visit() {
    // A new race starts its members from nothing, so the progress kept from the last one has to go
    // before they are checked.
    if (Look() == RaceState::Enabled) {
      EXPECT_TRUE(Accept());
      _progress.clear();
    }
    if (Race().CurrentRaceState() == RaceState::Disabled) return;
    CheckMembers();
    if (Race().CurrentRaceState() == RaceState::Finished) CollectPrize();
  }

  void CheckMembers() {
    std::set<int> places;
    for (const Record::RaceMemberData& member : Data().raceMemberDataList) {
      EXPECT_GE(member.playerProgress, std::exchange(_progress[member.playerId], member.playerProgress));
      places.insert(member.playerPosition);
    }
    EXPECT_EQ(places, (std::set{1, 2, 3, 4, 5}));
  }

  void CollectPrize() {
    const RaceDataContainerRemake race = Collect();
    ++_races;
    if (race.isPlayerWinner) {
      const int place = race.Player()->positionNumber;
      ++_wins[place];
      for (const RewardData& reward : race.RewardsOf(place)) {
        if (reward.rewardType == RewardType::GameCurrency) _coins += reward.rewardAmount;
        if (reward.rewardType == RewardType::ColorHint) _hints += reward.rewardAmount;
      }
    }
    // This is compared after a lost race too, when neither balance may have changed.
    EXPECT_EQ(Coins(), _coins);
    EXPECT_EQ(Hints(), _hints);
  }

  void GoTo(const Velmora::DateTime& time) { SetDate(Velmora::ToText(time, "yyyy-MM-dd HH:mm")); }

  int _sessions, _levels;
  Engine::Random _random;
  int _races = 0, _coins = 0, _hints = 0;
  std::map<int, int> _progress;  // by member
  std::map<int, int> _wins;      // by place
};

TEST(RaceSimulationTest, AnIdlePlayerTakesNoChest) { EXPECT_EQ(Racer(1, 0).ChestShare(), 0); }

TEST(RaceSimulationTest, ACasualPlayerTakesAChestInEverySecondRace) {
  // By chance a share of 0.5 strays by about 0.065 over 60 races and 0.016 over 1000, so each
  // margin is roughly twice that.
  EXPECT_NEAR(Racer(1, 3).ChestShare(), 0.5, RaceCount() >= 1000 ? 0.03 : 0.15);
}

TEST(RaceSimulationTest, AKeenPlayerAlwaysTakesAChestButNotAlwaysTheFirst) {
  Racer keen(3, 5);
  EXPECT_DOUBLE_EQ(keen.ChestShare(), 1);
  EXPECT_GT(keen.ShareOfPlace(1), 0.5);
  EXPECT_LT(keen.ShareOfPlace(1), 1);
}

}  // namespace
}  // namespace Tilvane
