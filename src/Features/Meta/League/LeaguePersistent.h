#pragma once

#include "Engine/Async/SharedTask.h"
#include "Features/Meta/League/LeagueLadder.h"

namespace Engine {
class Random;
}

namespace Tilvane {

class IBotDataProvider;
class ILeagueSettings;
class UserDataProvider;

// The league's week in the player's record. Nothing ticks: each operation compares the stored dates with the
// clock. Every change is saved.
class LeaguePersistent {
 public:
  static constexpr int MaximumStarsAmount = 9990;

  LeaguePersistent(UserDataProvider& user, const ILeagueSettings& settings, IBotDataProvider& nicknames,
                   Engine::Random& random)
      : _user(user), _settings(settings), _nicknames(nicknames), _random(random) {}

  // --- The week ---
  LeagueId CurrentLeagueId() const;
  Velmora::DateTime LeagueStartDate() const { return Data().startDate; }
  Velmora::DateTime LeagueEndDate() const { return Data().endDate; }
  const std::vector<LeagueMember>& LeagueMembers() const { return Data().leagueMembers; }  // the opponents

  // Closes a finished week and starts the current one before its first wait, then fetches missing opponents.
  // Throws when there is no balance to start with, or no nicknames; the next call tries again.
  Engine::Task<> InitializeNextLeagueIfNeeded();
  void StartNextLeagueIfNeeded() { _work.Start(InitializeNextLeagueIfNeeded()); }  // a failure is only logged
  void UpdateBotProgressIfNeed();

  // --- The player ---
  static std::string PlayerName();
  int LevelsCount() const { return Data().completeLevelsCount; }
  int RewardedLevelsCount() const { return Data().rewardedCompleteLevelsCount; }
  int StarsAmount() const;                        // as shown: capped, unlike the stars that decide the result
  std::vector<LeagueMember> Leaderboard() const;  // with the player, the best first

  void IncreaseLeagueCounters();  // a won level
  void IncreaseRewardedLevelCounter();
  void AddHints(int count);

  bool IsActiveForWin() const { return Data().isActiveForWin; }
  void SetIsActiveForWin() { Set(Data().isActiveForWin, true); }

  // --- What the player has yet to see ---
  bool HasShownTutorial() const { return Data().hasShownTutorial; }
  void SetHasShownTutorial() { Set(Data().hasShownTutorial, true); }
  bool RequiredLoadingScreen() const { return Data().requiredLoadingScreen && !IsFirstStageOfLeague(); }
  void OnLoadingScreenShown() { Set(Data().requiredLoadingScreen, false); }
  bool RequiredLeagueResultScreen() const { return Data().requiredLeagueResultScreen && Data().leagueResult; }
  void ResetRequiredLeagueResultScreen();  // a later result takes its place
  bool IsPromotionWaiting() const;
  const std::optional<Record::LeagueResult>& LeagueResult() const { return Data().leagueResult; }

 private:
  Record::LeagueData& Data() const;
  void Set(bool& flag, bool value);
  bool IsFirstLunch() const { return !Data().currentUserLeaguesBalance; }
  bool IsFirstStageOfLeague() const;
  int TotalLevels() const;
  LeagueMember UserMember() const;

  void TurnWeekIfNeeded();
  Record::LeagueResult RankWeek();
  void SaveLeagueResult(const Record::LeagueResult& result);
  void InitializeNextLeague(LeagueId next);
  std::optional<Record::UserLeagueBalance> ReadBalanceFromConfigToUserData(LeagueId id) const;
  void ResetUserCompleteCountersIfNeeded();
  Engine::Task<bool> TryGenerateBots();
  void ApplyPenaltyIfNeed();

  UserDataProvider& _user;
  const ILeagueSettings& _settings;
  IBotDataProvider& _nicknames;
  Engine::Random& _random;
  Engine::SharedTask<bool> _generation;
  Engine::TaskScope _work;
};

}  // namespace Tilvane
