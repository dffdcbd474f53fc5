/*
 * Holds the saved state of a race: the player's overall progress in it, its members, the timing of
 * the rivals and the schedule entry in use. Each struct binds its members to file keys in Fields,
 * and the visitor passed in decides what happens to them, so the key strings are part of the save
 * format. A rival is described twice, as a member in the list and by its timing in the map, joined
 * by playerId.
 */
#pragma once

#include <map>
#include <optional>
#include <string>
#include <vector>

#include "Modules/Records/Codec.h"

namespace Tilvane {

enum class RaceState { Disabled, Enabled, Running, Finished };

namespace Record {

struct RaceMemberData {
  int playerId = 0;
  std::string playerName;
  int playerProgress = 0;  // levels won
  int playerPosition = 0;
  bool isPlayer = false;  // false for a rival
  bool isPlayerWinner = false;

  void Fields(auto& field) {
    field("race_player_id", playerId);
    field("race_player_name", playerName);
    field("race_player_progress", playerProgress);
    field("race_player_position", playerPosition);
    field("race_is_player", isPlayer);
    field("race_player_winner", isPlayerWinner);
  }
};

// A rival's schedule, in minutes after the start. The file uses other names for these fields.
struct RaceRivalData {
  // Stored under race_rival_position although it is a time; the place in the race is
  // RaceMemberData::playerPosition.
  int rivalTimeTillFinish = 0;
  int rivalHalfProgressionTime = 0;
  bool isOutOfBehaviourRival = false;

  void Fields(auto& field) {
    field("race_rival_position", rivalTimeTillFinish);
    field("race_rival_rank", rivalHalfProgressionTime);
    field("race_rival_out_of_behaviour", isOutOfBehaviourRival);
  }
};

// IsAvailable needs the current time strictly between the two dates, so an item whose dates are
// equal, as in a default one, is not available.
struct RaceScheduleItem {
  std::string idTitle;
  Velmora::DateTime startDate;
  Velmora::DateTime endDate;

  bool IsAvailable() const;

  void Fields(auto& field) {
    field("id_title", idTitle);
    field("start_date", startDate);
    field("end_date", endDate);
  }
};

struct RaceUserDataRemake {
  RaceState raceState = RaceState::Disabled;
  Velmora::DateTime raceEventEndTime;
  Velmora::DateTime raceEventStartTime;
  int raceEventGoal = 0;
  int raceLevelCompletedForStart = 0;
  bool raceTutorialShown = false;
  std::vector<RaceMemberData> raceMemberDataList;
  // The key has to equal the playerId of the matching entry in raceMemberDataList, since
  // RaceRivalData holds no id itself.
  std::map<int, RaceRivalData> raceRivalMemberDataList;  // by playerId
  std::optional<RaceScheduleItem> currentRaceScheduleItem;
  std::string previousRaceScheduleId;

  void Fields(auto& field) {
    field("race_state", raceState);
    field("race_event_end_time", raceEventEndTime);
    field("race_event_start_time", raceEventStartTime);
    field("race_event_goal", raceEventGoal);
    field("race_level_completed_for_start", raceLevelCompletedForStart);
    field("race_tutorial_shown", raceTutorialShown);
    field.OrNull("race_member_data_list", raceMemberDataList);
    field.OrNull("race_rival_member_data", raceRivalMemberDataList);
    field("current_race_schedule_item_list", currentRaceScheduleItem);
    field.OrNull("previous_race_schedule_id", previousRaceScheduleId);
  }
};

}  // namespace Record
}  // namespace Tilvane
