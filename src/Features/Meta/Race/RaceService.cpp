/*
 * Owns the life of a race: Disabled, Enabled while on offer, Running, Finished, and back to
 * Disabled once settled. The state, the members and the times live in the player record, which the
 * methods change in place and save. Time passes only when UpdateRaceState is called, so the
 * snapshot getters call it first and may themselves change the state. TryStartNewRaceAsync is the
 * way into Running, and FinishRace closes a finished race and pays it.
 */
#include "Features/Meta/Race/RaceService.h"

#include "Engine/Core/Saturate.h"
#include "Features/Common/Localization/LocalizationExtensions.h"
#include "Features/Common/Logging/Logger.h"
#include "Features/Economy/Currency/CurrencyService.h"
#include "Features/Meta/Bots/BotDataProvider.h"
#include "Features/Meta/Race/RaceAnalyticsTracker.h"
#include "Features/Meta/Race/RaceConfigDataProvider.h"
#include "Features/Meta/Race/RaceConstants.h"
#include "Features/Meta/Race/RaceEventDataProvider.h"
#include "Features/Meta/Race/RaceStandings.h"
#include "Modules/Clock/DateTimeWrapper.h"

namespace Tilvane {

using namespace RaceConstants;
using Record::RaceMemberData;
using Record::RaceScheduleItem;
using Velmora::DateTime;
using Velmora::DateTimeWrapper;

namespace {

const char* FinishDescriptionKey(int position) {
  switch (position) {
    case 1: return RaceScreenWinDescriptionPositionOneKey;
    case 2: return RaceScreenWinDescriptionPositionTwoKey;
    case 3: return RaceScreenWinDescriptionPositionThreeKey;
    default: return RaceScreenLoseDescriptionKey;
  }
}

}  // namespace

Record::RaceUserDataRemake& RaceServiceRemake::Race() const { return _data.RaceUserData(); }

// The pointer leads into the stored list. RankMembers reorders that list and a new race replaces
// it, so look the player up again after either.
RaceMemberData* RaceServiceRemake::FindPlayer() const {
  auto& members = Race().raceMemberDataList;
  const auto found = std::ranges::find(members, true, &RaceMemberData::isPlayer);
  return found == members.end() ? nullptr : &*found;
}

void RaceServiceRemake::SetState(RaceState state) {
  Race().raceState = state;
  _data.Save();
}

// The exact end time counts as over, as it does in UpdateRunningRace. Otherwise the timer could
// stop waiting while the race still ran.
bool RaceServiceRemake::IsRaceTimeOver() const { return Race().raceEventEndTime <= DateTimeWrapper::Now(); }

// Takes at most one step per call. Finished is left alone here, because the result must wait until
// FinishRace has paid it.
void RaceServiceRemake::UpdateRaceState() {
  switch (CurrentRaceState()) {
    case RaceState::Disabled:
      if (CanOfferRace()) SetState(RaceState::Enabled);
      break;
    case RaceState::Enabled:
      if (!_config.IsRaceEnabled() || !_config.GetAvailableQuestItem()) SetState(RaceState::Disabled);
      break;
    case RaceState::Running: UpdateRunningRace(); break;
    case RaceState::Finished: break;
  }
}

bool RaceServiceRemake::CanOfferRace() const {
  // With the AfterLevelWin trigger a win must have been counted since the last reset. As starting
  // and finishing a race both reset the count, each offer needs a fresh win.
  const bool isTriggered = _config.FeatureTriggerType() != Config::RaceTriggerType::AfterLevelWin ||
                           Race().raceLevelCompletedForStart != 0;
  if (!isTriggered || !_config.IsRaceEnabled()) return false;
  const RaceScheduleItem* window = _config.GetAvailableQuestItem();
  return window && !IsExpired(*window);
}

bool RaceServiceRemake::IsExpired(const RaceScheduleItem& item) const {
  // Windows are told apart by title, so two with the same title count as one. A window without a
  // title never counts as used.
  return !item.idTitle.empty() && item.idTitle == Race().previousRaceScheduleId;
}

void RaceServiceRemake::UpdateRunningRace() {
  Record::RaceUserDataRemake& race = Race();
  const DateTime now = DateTimeWrapper::Now();
  // The race was started on a clock that ran ahead. It would stand still until that date.
  if (now < race.raceEventStartTime) {
    // The end moves first because it needs the old start. A race set for 12:00 to 13:00 and seen
    // at 10:00 becomes 10:00 to 11:00.
    race.raceEventEndTime = now + (race.raceEventEndTime - race.raceEventStartTime);
    race.raceEventStartTime = now;
  }
  // Comes before the arrival check, so that the result is judged on standings brought up to now.
  RaceStandings::CalculateRaceMemberStats(race, now, _random);

  RaceMemberData* player = FindPlayer();
  // Renewed at each update, so the name follows a change of language.
  if (player) player->playerName = GetLocalizedString(RacePlayerNameKey);
  const bool hasArrived = player && (player->isPlayerWinner || player->playerProgress >= race.raceEventGoal);
  if (hasArrived || race.raceEventEndTime <= now) {
    race.raceState = RaceState::Finished;
    // Marks the window as used. ResetRaceData keeps this entry, which is what stops CanOfferRace
    // from offering the same titled window again.
    if (race.currentRaceScheduleItem) race.previousRaceScheduleId = race.currentRaceScheduleItem->idTitle;
  }
  _data.Save();
}

Engine::Task<bool> RaceServiceRemake::TryStartNewRaceAsync() {
  if (CurrentRaceState() != RaceState::Enabled) co_return false;
  const IBotDataProvider::Nicknames nicknames = co_await _bots.GetBotListForRace();
  // Asked again because the state may have changed during the wait, for example through another
  // controller using the same service.
  if (CurrentRaceState() != RaceState::Enabled) co_return false;

  // Withdraws the offer before the checks below. If one of them ends the start, the race is left
  // Disabled, and a later UpdateRaceState can offer it anew.
  SetState(RaceState::Disabled);
  const RaceScheduleItem* window = FindWindowToStartIn();
  if (!window) co_return false;
  if (!nicknames) throw std::runtime_error("There are no nicknames for a race.");
  // Drawn before the reset, so a failure here leaves the won level in place.
  auto lineup = RaceStandings::DrawLineup(*nicknames, _config.RaceRivalRulesRaw(), _random);

  // Nothing can fail from here on, so the won level that allowed the start may be used up.
  _data.ResetRaceData();
  Record::RaceUserDataRemake& race = Race();
  race.currentRaceScheduleItem = *window;
  race.raceEventStartTime = DateTimeWrapper::Now();
  // The length comes from the config, not from the window: a 90-minute race started at 23:30 runs
  // until 01:00, even if the window closes before.
  race.raceEventEndTime =
      race.raceEventStartTime + std::chrono::minutes(_config.RaceTotalDurationInMinutes());
  // Stored with the race, so a later change of config or segment doesn't move the goal of a
  // running one.
  race.raceEventGoal = _config.RaceGoalRaw();
  race.raceMemberDataList = std::move(lineup.members);
  race.raceRivalMemberDataList = std::move(lineup.rivals);
  // Set last, since this save also writes the fields above: a stored Running race has its members,
  // goal and times.
  SetState(RaceState::Running);
  _tracker.SendLiveopsStart(race.raceEventStartTime, race.raceEventEndTime);
  co_return true;
}

const RaceScheduleItem* RaceServiceRemake::FindWindowToStartIn() const {
  const RaceScheduleItem* window = _config.GetAvailableQuestItem();
  if (!window) {
    Logger().Warning("[Race Logic] Race not started. Race Event not found.");
  } else if (IsExpired(*window)) {
    Logger().Information("[Race Logic] Race not started. Current Race Event was already finished.");
    return nullptr;
  }
  return window;
}

RaceDataContainerRemake RaceServiceRemake::GetWidgetRaceDataContainer() {
  UpdateRaceState();
  RaceDataContainerRemake container{.raceState = CurrentRaceState(), .targetTime = Race().raceEventEndTime};
  // Ranking is skipped in the other states, where the widget gets an empty list.
  if (container.raceState == RaceState::Running) container.raceMembers = RankMembers();
  return container;
}

RaceDataContainerRemake RaceServiceRemake::GetCurrentRaceDataContainer() {
  UpdateRaceState();
  const Record::RaceUserDataRemake& race = Race();
  RaceDataContainerRemake container{
      .isTutorialShown = race.raceTutorialShown,
      .raceGoal = race.raceEventGoal,
      .raceState = race.raceState,
      .rewardContainers = GetPrizes(),
      .raceMembers = RankMembers(),
      .targetTime = race.raceEventEndTime,
      .raceDescription = GetLocalizedString(RaceScreenDescriptionKey, race.raceEventGoal)};
  // Without a player the winner flag stays false and the finish text empty. With one, the text
  // follows the current position even while the race still runs.
  if (const RaceMemberContainer* player = container.Player()) {
    container.isPlayerWinner = player->isWinner;
    container.raceFinishDescription = GetLocalizedString(FinishDescriptionKey(player->positionNumber));
  }
  return container;
}

std::vector<RaceMemberContainer> RaceServiceRemake::RankMembers() {
  auto& members = Race().raceMemberDataList;
  // Sorts the stored list itself, not a copy. The position shown is the member's own field, not
  // its index in this order.
  std::ranges::sort(members, RaceStandings::CompareRaceMembers);
  std::vector<RaceMemberContainer> ranked;
  ranked.reserve(members.size());
  for (const RaceMemberData& member : members) {
    ranked.push_back({member.isPlayer, member.isPlayerWinner, member.playerProgress, member.playerName,
                      member.playerPosition});
  }
  return ranked;
}

RacePrizes RaceServiceRemake::GetPrizes() const {
  const bool hasCoins = _prizes.coins.IsEnabled() && _prizes.coins.IsInit();
  RacePrizes prizes;
  // The index counts config entries from 0 and is separate from racePosition: the first entry asks
  // GetSourceRace for 0, whatever position it names.
  for (int index = 0; const Config::RaceRewardData& place : _config.RaceRewardDataRaw()) {
    std::vector<RewardData> rewards = _prizes.rewards.GetRewardContainerList(place.rewards);
    // Coins from the economy are added only where the config names none, so a configured amount is
    // neither doubled nor replaced.
    if (hasCoins && std::ranges::count(rewards, RewardType::GameCurrency, &RewardData::rewardType) == 0) {
      rewards.push_back({RewardType::GameCurrency, _prizes.coins.Core().GetSourceRace(index)});
    }
    // If two entries name the same position, the later one replaces the earlier.
    prizes[place.racePosition] = std::move(rewards);
    ++index;
  }
  return prizes;
}

void RaceServiceRemake::IncreaseRaceLevelCompleted() {
  if (CurrentRaceState() != RaceState::Running) {
    return Logger().Debug("[Race Logic] Categories not saved cause Race State is not Running");
  }
  // Brings the rivals up to now before the player's level is counted.
  UpdateRaceState();
  RaceMemberData* player = FindPlayer();
  // Stops at the goal: with a goal of 10, progress goes from 9 to 10 and stays there. The race
  // turns Finished at the next update, not here.
  if (player && player->playerProgress < Race().raceEventGoal) ++player->playerProgress;
  _data.Save();
}

void RaceServiceRemake::IncreaseRaceLevelCompletedForStart() {
  Engine::Increase(Race().raceLevelCompletedForStart, 1);
  _data.Save();
}

void RaceServiceRemake::SetRaceTutorialShown() {
  Race().raceTutorialShown = true;
  _data.Save();
}

void RaceServiceRemake::FinishRace(const RaceDataContainerRemake& raceDataContainer, int positionNumber,
                                   LevelType levelType) {
  // The closing reset leaves the race Disabled, so a second call with the same snapshot ends here
  // and pays nothing.
  if (CurrentRaceState() != RaceState::Finished) return;
  // Also when reporting throws, or else the prizes could be paid again.
  const Velmora::Disposable close([this] { _data.ResetRaceData(); });
  if (raceDataContainer.isPlayerWinner) {
    const auto rewards = raceDataContainer.RewardsOf(positionNumber);
    _prizes.rewards.CollectRewards(rewards);
    for (const RewardData& reward : rewards) _tracker.SendRaceItemCollected(reward, levelType);
  }
  // Reads the start and end times from the record, so it has to run before the reset at the end of
  // this scope clears them.
  _tracker.SendLiveopsFinish(raceDataContainer, Race().raceEventStartTime, Race().raceEventEndTime);
  _tracker.SendRaceFinishEvent(raceDataContainer);
}

Engine::Task<> RaceServiceRemake::RunRaceTimerDelayAsync(std::function<void()> widgetUpdateAction) {
  constexpr double ShortestWait = 0.1;
  // Wall time goes on while the phone sleeps. It may differ from the game's clock, hence the loop.
  while (CurrentRaceState() == RaceState::Running && !IsRaceTimeOver()) {
    // With 90 s left it waits 90 s. With 0.02 s left, or if the clocks disagree, it waits 0.1 s,
    // so the loop can't spin without a pause.
    const std::chrono::duration<double> left = Race().raceEventEndTime - DateTimeWrapper::Now();
    co_await _loop.WallTime().Delay(std::max(left.count(), ShortestWait));
  }
  // The race may have been finished or reset elsewhere during the wait. The callback is then
  // skipped.
  if (CurrentRaceState() != RaceState::Running) co_return;
  UpdateRaceState();
  widgetUpdateAction();
}

}  // namespace Tilvane
