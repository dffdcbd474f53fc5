#include "Features/Meta/League/LeaguePersistent.h"

#include <algorithm>
#include <array>
#include <climits>

#include "Engine/Core/EnumName.h"
#include "Engine/Core/Saturate.h"
#include "Features/Common/Localization/LocalizationExtensions.h"
#include "Features/Common/User/UserDataProvider.h"
#include "Features/Meta/Bots/BotDataProvider.h"
#include "Features/Meta/Bots/BotGenerator.h"
#include "Features/Meta/League/LeagueSettings.h"
#include "Features/Meta/League/LeagueTimer.h"
#include "Modules/Clock/DateTimeWrapper.h"

namespace Tilvane {

using Velmora::DateTime;
using Velmora::DateTimeWrapper;

namespace {

constexpr const char* UserNameKey = "League_userName";
constexpr std::array BotAmountPerRange{9, 10, 10, 10, 7, 2, 1};
constexpr std::chrono::hours TimeOfFirstStage{12};  // the opponents wait that long
constexpr std::chrono::days DaysForBotProgressDone{6};
constexpr float LeagueMaximumProgress = 1;

// A journey west can turn Sunday into Saturday again. That must not bring back the week that was just closed.
constexpr std::chrono::days TimeZoneTolerance{1};

bool IsPromotion(const LeagueResult& result) { return result.resultState == LeagueResultState::Promoted; }

}  // namespace

Record::LeagueData& LeaguePersistent::Data() const { return _user.UserData().leagueData; }

void LeaguePersistent::Set(bool& flag, bool value) {
  if (std::exchange(flag, value) != value) _user.Save();
}

// A damaged save may name a league that doesn't exist, for which there would never be opponents.
LeagueId LeaguePersistent::CurrentLeagueId() const {
  if (IsFirstLunch()) return LeagueId::Wooden;
  const LeagueId id = Data().currentUserLeaguesBalance->id;
  return std::ranges::count(Engine::ValuesOf<LeagueId>(), id) > 0 ? id : LeagueId::Wooden;
}

bool LeaguePersistent::IsFirstStageOfLeague() const {
  return Data().startDate + TimeOfFirstStage > DateTimeWrapper::Now();
}

// --- The player ---

std::string LeaguePersistent::PlayerName() { return GetLocalizedString(UserNameKey); }

// Limited so that its stars fit an int, whatever the record says.
int LeaguePersistent::TotalLevels() const {
  return std::clamp(Engine::AddSaturated(LevelsCount(), RewardedLevelsCount()), 0,
                    INT_MAX / StarsAwardAmount);
}

int LeaguePersistent::StarsAmount() const {
  return std::min(TotalLevels() * StarsAwardAmount, MaximumStarsAmount);
}

LeagueMember LeaguePersistent::UserMember() const {
  return {.name = PlayerName(), .levelCount = LevelsCount(), .starsCount = TotalLevels() * StarsAwardAmount};
}

std::vector<LeagueMember> LeaguePersistent::Leaderboard() const {
  return BotGenerator::GenerateLeaderboard(LeagueMembers(), PlayerName(), StarsAmount(), TotalLevels());
}

void LeaguePersistent::IncreaseLeagueCounters() {
  StartNextLeagueIfNeeded();
  Engine::Increase(Data().completeLevelsCount, 1);
  Data().lastWinDate = DateTimeWrapper::Now();
  _user.Save();
}

void LeaguePersistent::IncreaseRewardedLevelCounter() {
  Engine::Increase(Data().rewardedCompleteLevelsCount, 1);
  _user.Save();
}

void LeaguePersistent::AddHints(int count) {
  _user.UserData().boosterData->ChangeColorHint(count);
  _user.Save();
}

// --- From week to week ---

Engine::Task<> LeaguePersistent::InitializeNextLeagueIfNeeded() {
  TurnWeekIfNeeded();
  if (!LeagueMembers().empty()) co_return;
  if (!co_await _generation.StartOrJoin(TryGenerateBots())) {
    throw std::runtime_error("The league's opponents can't be generated.");
  }
}

void LeaguePersistent::TurnWeekIfNeeded() {
  const DateTime now = DateTimeWrapper::Now();
  // The end date names the week's last second, all of which still belongs to the week.
  const bool isOver = now >= Data().endDate + std::chrono::seconds(1);
  const bool hasNotBegun = now + TimeZoneTolerance < Data().startDate;  // dated by a clock that ran ahead
  if (!IsFirstLunch() && !isOver && !hasNotBegun) return;

  if (IsFirstLunch() || !isOver || LeagueMembers().empty()) return InitializeNextLeague(CurrentLeagueId());
  const Record::LeagueResult result = RankWeek();
  SaveLeagueResult(result);
  InitializeNextLeague(NextLeagueIdByResult(result));
}

Record::LeagueResult LeaguePersistent::RankWeek() {
  std::vector<LeagueMember>& bots = Data().leagueMembers;
  ApplyPenaltyIfNeed();
  BotGenerator::UpdatePersistentBotProgress(bots, LeagueMaximumProgress, StarsAwardAmount);
  const LeagueMember user = UserMember();
  const int place = BotGenerator::GetUserPlaceByLeaderBoard(bots, user);
  const LeagueResultState state = GetLeagueResultState(place);
  return {.resultMembers = BotGenerator::GetLeagueResult(bots, user),
          .userPlace = place,
          .resultState = state,
          .resultLeagueId = CurrentLeagueId(),
          .isNextLeagueClosed = !ReadBalanceFromConfigToUserData(GetNextLeagueId(state, CurrentLeagueId()))};
}

// Behind an unseen result, only one with a prize or a move waits. Otherwise a player who ignores the league
// would have a popup to dismiss for every week.
void LeaguePersistent::SaveLeagueResult(const Record::LeagueResult& result) {
  Record::LeagueData& data = Data();
  if (!RequiredLeagueResultScreen()) {
    data.leagueResult = result;
    data.requiredLeagueResultScreen = true;
  } else if (IsPromotion(result) || NextLeagueIdByResult(result) != result.resultLeagueId) {
    data.laterResults.push_back(result);
  }
}

void LeaguePersistent::ResetRequiredLeagueResultScreen() {
  Record::LeagueData& data = Data();
  data.requiredLeagueResultScreen = !data.laterResults.empty();
  if (data.requiredLeagueResultScreen) {
    data.leagueResult = std::move(data.laterResults.front());
    data.laterResults.erase(data.laterResults.begin());
  }
  _user.Save();
}

bool LeaguePersistent::IsPromotionWaiting() const {
  return RequiredLeagueResultScreen() &&
         (IsPromotion(*LeagueResult()) || std::ranges::any_of(Data().laterResults, IsPromotion));
}

void LeaguePersistent::InitializeNextLeague(LeagueId next) {
  Record::LeagueData& data = Data();
  // If the player's own league has lost its balance, last week's is used again.
  if (auto balance = ReadBalanceFromConfigToUserData(next))
    data.currentUserLeaguesBalance = std::move(balance);
  if (IsFirstLunch()) throw std::runtime_error("The first league has no balance.");

  data.startDate = LeagueTimer::GetCurrentLeagueStart();
  data.endDate = LeagueTimer::GetCurrentLeagueEnd();
  data.leagueMembers.clear();
  data.requiredLoadingScreen = true;
  data.isPenaltyApplyForCurrentLeague = false;
  ResetUserCompleteCountersIfNeeded();
  _user.Save();
}

std::optional<Record::UserLeagueBalance> LeaguePersistent::ReadBalanceFromConfigToUserData(
    LeagueId id) const {
  const Config::LeagueBalance* balance = _settings.GetBalanceForLeague(id);
  if (!balance || balance->levelRanges.empty()) return std::nullopt;
  Record::UserLeagueBalance copy{.id = id, .penaltyCountdown = balance->penaltyCountdown};
  for (std::size_t i = 0; i < std::min(balance->levelRanges.size(), BotAmountPerRange.size()); ++i) {
    const auto [min, max] = balance->levelRanges[i];
    copy.levelRanges.push_back({static_cast<int>(i), min, max, BotAmountPerRange[i]});
  }
  return copy;
}

void LeaguePersistent::ResetUserCompleteCountersIfNeeded() {
  Record::LeagueData& data = Data();
  const DateTime now = DateTimeWrapper::Now();
  // A win dated in the future would keep its stars week after week.
  data.lastWinDate = std::min(data.lastWinDate, now);
  if (data.lastWinDate >= data.startDate) return;
  data.completeLevelsCount = data.rewardedCompleteLevelsCount = 0;
  data.lastWinDate = now;
}

// --- The opponents ---

Engine::Task<bool> LeaguePersistent::TryGenerateBots() {
  constexpr int Capacity = Record::LeagueData::LeagueMembersCapacity;
  const auto nicknames = co_await _nicknames.GetBotListForLeague(CurrentLeagueId());
  // The player's data may have been deleted meanwhile.
  if (!nicknames || std::ssize(*nicknames) < Capacity || IsFirstLunch()) co_return false;
  Data().leagueMembers =
      BotGenerator::GenerateLeagueBots(Data().currentUserLeaguesBalance->levelRanges,
                                       BotGenerator::GetShuffledBotNamesList(*nicknames, Capacity, _random));
  _user.Save();
  co_return true;
}

void LeaguePersistent::UpdateBotProgressIfNeed() {
  if (IsFirstLunch() || IsFirstStageOfLeague()) return;
  ApplyPenaltyIfNeed();
  const DateTime start = LeagueStartDate();
  const float progress = LeagueTimer::GetLeagueProgress(start, start + DaysForBotProgressDone);
  BotGenerator::UpdatePersistentBotProgress(Data().leagueMembers, progress, StarsAwardAmount);
  _user.Save();
}

// Once a week, the opponents of a player who has won and then stopped aim higher by the player's lead over
// the next weaker group.
void LeaguePersistent::ApplyPenaltyIfNeed() {
  Record::LeagueData& data = Data();
  const Record::UserLeagueBalance& balance = *data.currentUserLeaguesBalance;
  if (data.isPenaltyApplyForCurrentLeague || data.completeLevelsCount == 0 ||
      !LeagueTimer::CheckPenaltyState(data.lastWinDate, balance.penaltyCountdown, data.endDate)) {
    return;
  }
  data.isPenaltyApplyForCurrentLeague = true;
  const int total = TotalLevels();
  auto range = std::ranges::find_if(balance.levelRanges, [&](const auto& each) { return each.max > total; });
  if (range == balance.levelRanges.end()) return;
  if (range != balance.levelRanges.begin()) --range;
  BotGenerator::ApplyLeaguePenalty(total - range->min, data.leagueMembers);
}

}  // namespace Tilvane
