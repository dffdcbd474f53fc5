/*
 * Tests the race's arithmetic on a bare record, without a player or a service. Begin draws the
 * members, the player with id 1 and the rivals with 2 to 5, and LookAt brings progress, places and
 * winners up to a minute counted from the start. Looks build on each other, as a member keeps what
 * it has reached.
 */
#include <gmock/gmock.h>
#include <set>

#include "Features/Meta/Race/RaceStandings.h"

namespace Tilvane {
namespace {

using namespace RaceStandings;
using std::chrono::minutes;
using testing::ElementsAre;

class RaceStandingsTest : public testing::Test {
 protected:
  RaceStandingsTest() { Begin(10, {{100, 100, 20}, {200, 200, 100}, {400, 400, 200}}); }

  void Begin(int goal, const std::vector<Config::RaceRivalRules>& rules) {
    auto [members, rivals] = DrawLineup(std::vector<std::string>{"a", "b", "c", "d"}, rules, random);
    race = {.raceEventEndTime = Velmora::DateTime() + minutes(1000),
            .raceEventGoal = goal,
            .raceMemberDataList = members,
            .raceRivalMemberDataList = rivals};
  }
  void LookAt(int minute) { CalculateRaceMemberStats(race, Velmora::DateTime() + minutes(minute), random); }
  // A look sorts the list by place, so members are found by id, which must exist. The reference is
  // good until the next look.
  Record::RaceMemberData& Member(int id) {
    return *std::ranges::find(race.raceMemberDataList, id, &Record::RaceMemberData::playerId);
  }
  std::vector<int> Ids(bool winnersOnly = false) const {
    std::vector<int> ids;
    for (const auto& member : race.raceMemberDataList) {
      if (!winnersOnly || member.isPlayerWinner) ids.push_back(member.playerId);
    }
    return ids;
  }

  Engine::Random random;
  Record::RaceUserDataRemake race;
};

TEST_F(RaceStandingsTest, ARivalHasHalfTheGoalAtItsHalfTimeAndOneWithoutRulesStaysPut) {
  // Half of 5 is rounded down to 2 and reached at minute 40, so the first level comes at 20 and
  // not at 19. The other 3 fill the remaining 60 minutes: 99 gives 2 + 3 * 59 / 60, still 4. Going
  // back to minute 10 takes nothing away.
  Begin(5, {{100, 100, 40}});
  for (const auto [minute, progress] :
       {std::pair{0, 0}, {19, 0}, {20, 1}, {40, 2}, {60, 3}, {99, 4}, {100, 5}, {10, 5}}) {
    LookAt(minute);
    EXPECT_EQ(Member(2).playerProgress, progress) << minute;
    EXPECT_EQ(Member(3).playerProgress, 0);
  }
}

TEST_F(RaceStandingsTest, TheFourthRivalTrailsTheSlowestAndNeverArrives) {
  std::set<int> gaps;
  for (int minute = 80; minute < 900; minute += 40) {
    LookAt(minute);
    gaps.insert(Member(4).playerProgress - Member(5).playerProgress);
  }
  EXPECT_THAT(gaps, testing::IsSubsetOf({1, 2}));
}

TEST_F(RaceStandingsTest, ANegativeGoalFromADamagedSaveMovesNobodyBackwards) {
  race.raceEventGoal = std::numeric_limits<int>::min();
  LookAt(500);
  for (const auto& member : race.raceMemberDataList) EXPECT_EQ(member.playerProgress, 0);
}

TEST_F(RaceStandingsTest, ThePlayerWinsTiesExceptAgainstThoseWhoHaveFinished) {
  // At 100 rival 2 has finished and rival 3 has 5 levels too, so the player comes between them. At
  // 200 rival 3 finishes in the same look as the player and is placed behind.
  Member(1).playerProgress = 5;
  LookAt(100);
  EXPECT_THAT(Ids(), ElementsAre(2, 1, 3, 4, 5));
  Member(1).playerProgress = 10;
  LookAt(200);
  EXPECT_THAT(Ids(true), ElementsAre(2, 1, 3));
}

TEST_F(RaceStandingsTest, TheFourthToArriveWinsNothing) {
  LookAt(400);
  Member(1).playerProgress = 10;
  LookAt(401);
  EXPECT_EQ(Member(1).playerPosition, 4);
  EXPECT_THAT(Ids(true), ElementsAre(2, 3, 4));
}

TEST_F(RaceStandingsTest, WhenTimeRunsOutTheFirstThreeWinWhateverTheyDid) {
  Begin(10, {});
  LookAt(999);
  EXPECT_THAT(Ids(true), ElementsAre());
  LookAt(1000);
  EXPECT_THAT(Ids(true), ElementsAre(1, 2, 3));
}

TEST_F(RaceStandingsTest, ThePlaceAtTheEndHoldsHoweverLateThePlayerLooks) {
  // At the race's end, minute 1000, the third rival has 5 levels against the player's 6. Counted
  // on to 5000 it would have 10 and pass.
  Begin(10, {{100, 100, 20}, {200, 200, 100}, {2000, 2000, 1000}});
  Member(1).playerProgress = 6;
  LookAt(5000);
  EXPECT_THAT(Ids(true), ElementsAre(2, 3, 1));
}

TEST_F(RaceStandingsTest, DrawsFourDifferentNamesAndTimesWithinTheRules) {
  // These entries hold three usable names, one too few for four rivals, until d is added.
  const Config::RaceRivalRules rules[] = {{7, 8, 3}};
  std::vector<std::string> names{"a", " ", "b", "a", "", "c"};
  EXPECT_THROW(DrawLineup(names, rules, random), std::runtime_error);
  names.emplace_back("d");
  std::set<int> times;
  for (int i = 0; i < 50; ++i) {
    const Lineup lineup = DrawLineup(names, rules, random);
    std::set<std::string> drawn;
    for (const auto& member : lineup.members) drawn.insert(member.playerName);
    EXPECT_THAT(drawn, ElementsAre("", "a", "b", "c", "d"));
    times.insert(lineup.rivals.at(2).rivalTimeTillFinish);
  }
  EXPECT_THAT(times, ElementsAre(7, 8));
}

}  // namespace
}  // namespace Tilvane
