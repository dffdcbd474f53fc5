#pragma once

#include <string>
#include <vector>

#include "Modules/Records/Codec.h"
#include "Modules/Tools/EnumExtensions.h"

// The weekly league.
namespace Tilvane::Config {

enum class LeagueId {
  Wooden = 0,
  Bronze = 10,
  Silver = 20,
  Gold = 30,
  Platinum = 40,
  Diamond = 50,
  Mythic = 60
};

// What the bots of one group win in a week.
struct LeagueLevelRange {
  int min = 0;
  int max = 0;
  RECORD_FIELDS(min, max)
};

struct LeagueBalance {
  std::string id;
  int penaltyCountdown = 0;                   // seconds without a win after which the bots hurry
  std::vector<LeagueLevelRange> levelRanges;  // the weakest group first
  RECORD_FIELDS(id, penaltyCountdown, levelRanges)

  // Returns nothing for an unknown league name.
  std::optional<LeagueId> ID() const { return Velmora::ParseEnum<LeagueId>(id); }
};

struct LeagueData {
  bool enabled = false;
  int activateAfterLevel = 0;
  std::vector<std::string> locale;
  std::vector<LeagueBalance> leaguesBalance;
  RECORD_FIELDS(enabled, activateAfterLevel, locale, leaguesBalance)
};

struct LeagueSegmentedInfo {
  std::string segmentationId;
  std::vector<LeagueBalance> leaguesBalance;
  RECORD_FIELDS(segmentationId, leaguesBalance)
};

struct LeagueSegmentedData {
  std::vector<LeagueSegmentedInfo> leagueSegmentedInfoList;
  RECORD_FIELDS(leagueSegmentedInfoList)
};

}  // namespace Tilvane::Config
