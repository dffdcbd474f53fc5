/*
 * Holds the saved state of the player's league: the current members and rules, the dates, and the
 * results still to be shown. A result carries its own copy of the members, so it doesn't change
 * when the current list does. Each struct lists its members in Fields, which hands them to the
 * codec under fixed keys, and nested structs are saved through their own Fields.
 */
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "Features/Common/Config/Sections/League.h"
#include "Modules/Records/Codec.h"

namespace Tilvane::Record {

using Config::LeagueId;

struct LeagueMember {
  std::string name;
  int levelCount = 0;
  int starsCount = 0;
  int maxLevel = 0;
  bool isBot = false;

  // The keys are the saved format and differ from some member names, such as levels_count for
  // levelCount. A member can be renamed freely, but a changed key no longer matches existing
  // records.
  void Fields(auto& field) {
    field("name", name);
    field("levels_count", levelCount);
    field("stars_count", starsCount);
    field("max_level", maxLevel);
    field("is_bot", isBot);
  }
};

enum class LeagueResultState { Promoted, Stayed, Demoted };

// Place, state and league are stored, not worked out again from the members, so the result can be
// shown after the league has moved on.
struct LeagueResult {
  std::vector<LeagueMember> resultMembers;
  int userPlace = 0;
  LeagueResultState resultState = LeagueResultState::Promoted;
  LeagueId resultLeagueId = LeagueId::Wooden;
  bool isNextLeagueClosed = false;  // it had no balance, so the player has stayed whatever the state

  void Fields(auto& field) {
    field("result_members", resultMembers);
    field("user_place", userPlace);
    field("result_state", resultState);
    field("result_league_id", resultLeagueId);
    field("is_next_league_closed", isNextLeagueClosed);
  }
};

// One band of opponents.
struct UserLeagueLevelRange {
  int index = 0;
  int min = 0;
  int max = 0;
  int botAmount = 0;

  void Fields(auto& field) {
    field("index", index);
    field("min", min);
    field("max", max);
    field("bot_amount", botAmount);
  }
};

// The rules of the player's league, as they were when the week began.
struct UserLeagueBalance {
  LeagueId id = LeagueId::Wooden;
  int penaltyCountdown = 0;  // seconds without a win
  // Stored with the player's data, so a later change of the configuration doesn't alter a running
  // week.
  std::vector<UserLeagueLevelRange> levelRanges;

  void Fields(auto& field) {
    field("id", id);
    field("penalty_countdown", penaltyCountdown);
    field("level_ranges", levelRanges);
  }
};

struct LeagueData {
  // The struct doesn't apply this limit itself.
  static constexpr int LeagueMembersCapacity = 49;

  int completeLevelsCount = 0;
  // Empty is not the same as a default balance, which would name the Wooden league.
  std::optional<UserLeagueBalance> currentUserLeaguesBalance;
  Velmora::DateTime startDate;
  Velmora::DateTime endDate;
  bool requiredLeagueResultScreen = false;
  bool hasShownTutorial = false;
  std::vector<LeagueMember> leagueMembers;
  Velmora::DateTime lastWinDate;
  // Shown before any of laterResults, which keeps the results in order.
  std::optional<LeagueResult> leagueResult;
  bool requiredLoadingScreen = false;
  bool isActiveForWin = false;  // the league was open when the present level began
  bool isPenaltyApplyForCurrentLeague = false;
  int rewardedCompleteLevelsCount = 0;
  std::vector<LeagueResult> laterResults;  // wait behind an unseen leagueResult, the oldest first

  // A new member has to be added here as well, or it is lost when the data is saved.
  void Fields(auto& field) {
    field("complete_levels_count", completeLevelsCount);
    field("current_league_balance", currentUserLeaguesBalance);
    field("start_date", startDate);
    field("end_date", endDate);
    field("required_league_result_screen", requiredLeagueResultScreen);
    field("has_shown_tutorial", hasShownTutorial);
    field("league_members", leagueMembers);
    field("league_last_win_date", lastWinDate);
    field("league_result", leagueResult);
    field("required_loading_screen", requiredLoadingScreen);
    field("is_active_for_win", isActiveForWin);
    field("is_penalty_apply", isPenaltyApplyForCurrentLeague);
    field("rewarded_complete_levels_count", rewardedCompleteLevelsCount);
    field("later_results", laterResults);
  }
};

}  // namespace Tilvane::Record
