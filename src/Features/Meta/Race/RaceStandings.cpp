/*
 * Draws the members of a race and works out, for any given moment, how far each rival has come and
 * who ranks where. DrawLineup gives every rival a pace once; CalculateRaceMemberStats later turns
 * elapsed time into progress along that pace, sorts the members and writes positions and winner
 * flags into the record. The stored results feed the next calculation: progress is a lower bound,
 * a winner flag freezes a rival, and the old position settles ties between winners.
 */
#include "Features/Meta/Race/RaceStandings.h"

#include <algorithm>
#include <limits>
#include <optional>
#include <stdexcept>
#include <tuple>

#include "Features/Meta/Race/RaceConstants.h"

namespace Tilvane::RaceStandings {

using Record::RaceMemberData;
using Record::RaceRivalData;

namespace {

// Stands for a finishing time that isn't reached, and for a progress that is larger than a real
// one when the slowest rival is sought.
constexpr int Never = std::numeric_limits<int>::max();

std::vector<std::string> DrawNicknames(std::span<const std::string> nicknames, Engine::Random& random) {
  std::vector<std::string> usable;
  for (const std::string& name : nicknames) {
    const bool isBlank = name.find_first_not_of(" \t\r\n") == std::string::npos;
    if (!isBlank && std::ranges::count(usable, name) == 0) usable.push_back(name);
  }
  const int count = static_cast<int>(usable.size());
  if (count < MaxRivalAmountPerRace) throw std::runtime_error("There are too few nicknames for a race.");
  // A partial shuffle: slot i takes a random name from slot i onwards, so four distinct names end
  // up in front, and resize drops the rest. NextInt excludes its upper bound, which makes count a
  // valid limit.
  for (int i = 0; i < MaxRivalAmountPerRace; ++i) std::swap(usable[i], usable[random.NextInt(i, count)]);
  usable.resize(MaxRivalAmountPerRace);
  return usable;
}

RaceRivalData DrawPace(const Config::RaceRivalRules& rules, Engine::Random& random) {
  // Capping at Never - 1 keeps latest + 1 from overflowing. The + 1 makes the maximum itself
  // drawable: rules of 30 and 60 minutes give 30 to 60.
  const int latest = std::min(rules.maxTimeTillRivalFinishRaceInMinutes, Never - 1);
  return {random.NextInt(rules.minTimeTillRivalFinishRaceInMinutes, latest + 1),
          rules.timeTillRivalFinishHalfOfRaceInMinutes};
}

// Linear up to half the goal at the half time, and from there to the goal at the finishing time.
int ProgressAfter(double minutes, const RaceRivalData& pace, int goal) {
  // The order of the checks keeps both divisions above zero: halfTime is at least minutes, which
  // is positive, and the last line is reached only when halfTime < minutes < finishTime. With a
  // goal of 15, half time 20 and finish 60, half is 7; minute 10 gives 3 (3.5 cut down) and minute
  // 40 gives 7 + 4 = 11.
  const double finishTime = pace.rivalTimeTillFinish, halfTime = pace.rivalHalfProgressionTime;
  const int half = goal / 2;
  if (minutes <= 0) return 0;
  if (minutes >= finishTime) return goal;
  if (minutes <= halfTime) return static_cast<int>(minutes / halfTime * half);
  return half + static_cast<int>((minutes - halfTime) / (finishTime - halfTime) * (goal - half));
}

// The rival marked isOutOfBehaviourRival ignores its own pace and is placed relative to the
// others, so it has to wait until the loop has moved them. The player, flagged winners and members
// without a pace are left alone.
void MoveRivals(Record::RaceUserDataRemake& race, double minutes, Engine::Random& random) {
  const int goal = std::max(race.raceEventGoal, 0);  // a damaged save may hold any
  RaceMemberData* trailing = nullptr;
  std::optional<int> slowest;
  for (RaceMemberData& member : race.raceMemberDataList) {
    const auto pace = race.raceRivalMemberDataList.find(member.playerId);
    if (member.isPlayer || member.isPlayerWinner || pace == race.raceRivalMemberDataList.end()) continue;
    if (pace->second.isOutOfBehaviourRival) {
      trailing = &member;
      continue;
    }
    const int target = ProgressAfter(minutes, pace->second, goal);
    member.playerProgress = std::min(std::max(member.playerProgress, target), goal);
    slowest = std::min(slowest.value_or(Never), member.playerProgress);
  }
  // Without another rival still racing there is nothing to trail behind, and the marked one keeps
  // its progress.
  if (!trailing || !slowest) return;
  // One or two levels behind the slowest: at 7 it lands on 5 or 6. A lower draw on a later call
  // doesn't pull it back, and at the start, when the difference is negative, the stored progress
  // wins.
  trailing->playerProgress = std::max(trailing->playerProgress, *slowest - random.NextInt(1, 3));
}

}  // namespace

Lineup DrawLineup(std::span<const std::string> nicknames, std::span<const Config::RaceRivalRules> rules,
                  Engine::Random& random) {
  Lineup lineup{.members = {{.playerId = 1, .playerPosition = 1, .isPlayer = true}}};
  const std::vector<std::string> names = DrawNicknames(nicknames, random);
  for (std::size_t i = 0; i < names.size(); ++i) {
    const int id = static_cast<int>(i) + 2;
    lineup.members.push_back({.playerId = id, .playerName = names[i], .playerPosition = id});
    // The player has id 1, so the rivals get 2 to 5. One without a rule gets a pace so long that
    // it stays at zero for the length of a race. The last is the trailing rival, whatever pace it
    // drew.
    lineup.rivals[id] = i < rules.size() ? DrawPace(rules[i], random) : RaceRivalData{Never, Never};
    lineup.rivals[id].isOutOfBehaviourRival = i + 1 == names.size();
  }
  return lineup;
}

void CalculateRaceMemberStats(Record::RaceUserDataRemake& race, const Velmora::DateTime& now,
                              Engine::Random& random) {
  // The rivals stop when the time is over, or else looking late would cost the player a place.
  const std::chrono::duration<double, std::chrono::minutes::period> elapsed =
      std::min(now, race.raceEventEndTime) - race.raceEventStartTime;
  MoveRivals(race, elapsed.count(), random);

  // Sorting must come before the loop below, because the comparison reads the positions and winner
  // flags of the previous calculation, which the loop overwrites. That is how a rival who finished
  // earlier stays ahead of a player who reaches the goal now.
  std::ranges::sort(race.raceMemberDataList, CompareRaceMembers);
  const bool isTimeOver = race.raceEventEndTime <= now;
  for (int position = 0; RaceMemberData & member : race.raceMemberDataList) {
    member.playerPosition = ++position;
    // Before the end, a prize place counts only with the goal reached. Once time is over, the
    // prize places win with whatever progress they have.
    member.isPlayerWinner =
        position <= RaceConstants::PrizePlaces && (member.playerProgress == race.raceEventGoal || isTimeOver);
  }
}

// Among equals, winners keep the order in which they finished; otherwise the player comes first.
bool CompareRaceMembers(const RaceMemberData& a, const RaceMemberData& b) {
  if (a.playerProgress != b.playerProgress) return a.playerProgress > b.playerProgress;
  const auto tieBreak = [](const RaceMemberData& member) {
    const int group = member.isPlayerWinner ? 0 : member.isPlayer ? 1 : 2;
    return std::tuple(group, member.playerPosition, member.playerId);
  };
  return tieBreak(a) < tieBreak(b);
}

}  // namespace Tilvane::RaceStandings
