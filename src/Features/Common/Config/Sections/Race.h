/*
 * Holds the settings of a race. RaceDataRemake brings together the rules, the dates, the rivals'
 * pace and the rewards by place, while RaceSegmentedDataRemake carries rules for groups of
 * players. The records check nothing themselves, so a reader has to expect defaults such as a goal
 * of 0.
 */
#pragma once

#include <string>
#include <vector>

#include "Features/Common/Config/Sections/Rewards.h"

// A race against four rivals.
namespace Tilvane::Config {

struct RaceRulesRemake {
  bool enabled = false;
  int raceGoal = 0;  // levels to win
  RECORD_FIELDS(enabled, raceGoal)
};

// A race can be started from the first day to the end of the last.
struct RaceScheduleData {
  std::string idTitle;
  std::string startDate;
  std::string endDate;
  RECORD_FIELDS(idTitle, startDate, endDate)
};

// How fast a rival is.
struct RaceRivalRules {
  int minTimeTillRivalFinishRaceInMinutes = 0;
  int maxTimeTillRivalFinishRaceInMinutes = 0;
  // The halfway time is separate, so the pace may be uneven: with 60 here and a finish after 90
  // minutes, the second half takes 30.
  int timeTillRivalFinishHalfOfRaceInMinutes = 0;
  RECORD_FIELDS(minTimeTillRivalFinishRaceInMinutes, maxTimeTillRivalFinishRaceInMinutes,
                timeTillRivalFinishHalfOfRaceInMinutes)
};

struct RaceRewardData {
  int racePosition = 0;
  std::vector<RewardData> rewards;
  RECORD_FIELDS(racePosition, rewards)
};

enum class RaceTriggerType { FirstEnter, AfterLevelWin };

struct RaceDataRemake {
  std::vector<std::string> locale;
  RaceTriggerType raceTriggerType = RaceTriggerType::FirstEnter;
  int minLevelProgressToStart = 0;
  int raceTotalDurationInMinutes = 0;
  RaceRulesRemake raceRulesRemake;
  std::vector<RaceScheduleData> raceScheduleDates;
  std::vector<RaceRivalRules> raceRivalRules;
  std::vector<RaceRewardData> raceRewardData;
  RECORD_FIELDS(locale, raceTriggerType, minLevelProgressToStart, raceTotalDurationInMinutes, raceRulesRemake,
                raceScheduleDates, raceRivalRules, raceRewardData)
};

// Only the switch and the goal vary by group; dates, rivals and rewards have no counterpart here.
struct RaceSegmentedInfoRemake {
  std::string segmentationId;
  RaceRulesRemake raceRulesRemake;
  RECORD_FIELDS(segmentationId, raceRulesRemake)
};

struct RaceSegmentedDataRemake {
  std::vector<RaceSegmentedInfoRemake> raceSegmentedInfosRemake;
  RECORD_FIELDS(raceSegmentedInfosRemake)
};

}  // namespace Tilvane::Config
