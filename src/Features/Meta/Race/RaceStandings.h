#pragma once

#include <span>

#include "Engine/Core/Random.h"
#include "Features/Common/Config/Sections/Race.h"
#include "Features/Common/User/RaceData.h"

// The rules of the contest, as plain functions of the record and the time.
namespace Tilvane::RaceStandings {

inline constexpr int MaxRivalAmountPerRace = 4;

// The player and the rivals on the starting line.
struct Lineup {
  std::vector<Record::RaceMemberData> members;
  std::map<int, Record::RaceRivalData> rivals;
};

// Draws the rivals' names and finishing times. Throws when there are too few usable nicknames.
Lineup DrawLineup(std::span<const std::string> nicknames, std::span<const Config::RaceRivalRules> rules,
                  Engine::Random& random);

// Moves the rivals to where they are at that time, ranks all members and flags the winners. No progress ever
// goes down.
void CalculateRaceMemberStats(Record::RaceUserDataRemake& race, const Velmora::DateTime& now,
                              Engine::Random& random);

// True when `a` ranks above `b`.
bool CompareRaceMembers(const Record::RaceMemberData& a, const Record::RaceMemberData& b);

}  // namespace Tilvane::RaceStandings
