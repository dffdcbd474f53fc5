/*
 * Gathers what a race event needs from the race container, the clock, the user's data and the race
 * settings, and passes it to one of four senders. The start and finish events of a race share an
 * id built from its start time, which ties them together. Elapsed times and stocks are read at the
 * moment of the call, so a method has to run when the thing it reports happens. The popup, screen
 * and tutorial methods add fixed names and forward their arguments.
 */
#include "Features/Meta/Race/RaceAnalyticsTracker.h"

#include "Engine/Core/EnumName.h"
#include "Engine/Core/Saturate.h"
#include "Features/Common/Analytics/AnalyticsSenders.h"
#include "Features/Common/Analytics/InLevelAnalyticsSender.h"
#include "Features/Common/Analytics/UIAnalyticsSender.h"
#include "Features/Economy/Currency/CurrencyService.h"
#include "Features/Meta/Race/RaceAnalyticsSender.h"
#include "Features/Meta/Race/RaceConfigDataProvider.h"
#include "Features/Meta/Race/RaceConstants.h"
#include "Features/Meta/Race/RaceEventDataProvider.h"
#include "Modules/Clock/DateTimeExtensions.h"
#include "Modules/Clock/DateTimeWrapper.h"

namespace Tilvane {

using RaceConstants::RaceScreenName;
using Velmora::DateTime;
using Velmora::DateTimeWrapper;

namespace {

constexpr const char* AnalyticAutoOpenTypeName = "auto";
constexpr const char* AnalyticClickOpenTypeName = "click";
constexpr const char* ResultScreenSource = "race_result";

// "race_March6_2026"
std::string RaceId(const DateTime& startTime) {
  static constexpr const char* Months[] = {"January",   "February", "March",    "April",
                                           "May",       "June",     "July",     "August",
                                           "September", "October",  "November", "December"};
  const std::chrono::year_month_day date = startTime.YearMonthDay();
  // Months count from 1 in chrono, so March is 3 and reads Months[2]. The id has no time of day:
  // two races that start on the same date share one.
  return Engine::Fill("race_{0}{1}_{2}", Months[static_cast<unsigned>(date.month()) - 1],
                      static_cast<int>(static_cast<unsigned>(date.day())),
                      Velmora::ToText(startTime, "yyyy"));
}

// Keeps the fraction of a second: 1500 milliseconds give 1.5.
double Seconds(Velmora::Ticks duration) { return std::chrono::duration<double>(duration).count(); }

// Without a player in the container the events still go out, with the values of a default member.
RaceMemberContainer PlayerOf(const RaceDataContainerRemake& container) {
  return container.Player() ? *container.Player() : RaceMemberContainer();
}

const char* ResultOf(const RaceDataContainerRemake& container) {
  return container.isPlayerWinner ? "win" : "lose";
}

// Adds up the amounts of the rewards that are not game currency: 2 color hints, 1 anagram and 50
// coins give 3.
int CountHints(std::span<const RewardData> rewards) {
  int hints = 0;
  for (const RewardData& reward : rewards) {
    if (reward.rewardType != RewardType::GameCurrency) Engine::Increase(hints, reward.rewardAmount);
  }
  return hints;
}

}  // namespace

void RaceAnalyticsTracker::SendLiveopsStart(const DateTime& raceStartTime, const DateTime& raceEndTime) {
  // The start date sent is the moment of this call, while the id comes from the race's own start
  // time. The id therefore stays the same however late the event goes out.
  _senders.race.SendLiveopsStart(RaceId(raceStartTime),
                                 Velmora::ToAnalyticsString(DateTimeWrapper::Now(), true),
                                 Velmora::ToAnalyticsString(raceEndTime, true));
}

void RaceAnalyticsTracker::SendLiveopsFinish(const RaceDataContainerRemake& container,
                                             const DateTime& raceStartTime, const DateTime& raceEndTime) {
  // One reading of the clock serves both durations, so for a win before the end the time spent and
  // the time left add up to the race's full length.
  const DateTime now = DateTimeWrapper::Now();
  const RaceMemberContainer player = PlayerOf(container);
  const bool hasWon = container.isPlayerWinner;
  // The prizes are looked up for a winner's place only. A loser reports 0 hints.
  const int hints = hasWon ? CountHints(container.RewardsOf(player.positionNumber)) : 0;
  // A win reported at or after the end gives 0, not a negative time.
  const double timeLeft = hasWon && now < raceEndTime ? Seconds(raceEndTime - now) : 0;
  _senders.race.SendLiveopsFinish(RaceId(raceStartTime), ResultOf(container), Seconds(now - raceStartTime),
                                  hints, timeLeft, player.levelProgress, hasWon);
}

void RaceAnalyticsTracker::SendRaceFinishEvent(const RaceDataContainerRemake& container) {
  using std::chrono::minutes;
  const RaceMemberContainer player = PlayerOf(container);
  // A winner's time runs from the stored start of the event until now, cut to whole minutes, so
  // 119 seconds count as 1. Otherwise the full length of the race is sent. This choice follows the
  // member's own isWinner flag, while the result word below follows the container's
  // isPlayerWinner.
  const minutes time =
      player.isWinner
          ? duration_cast<minutes>(DateTimeWrapper::Now() - _data.RaceUserData().raceEventStartTime)
          : minutes(_config.RaceTotalDurationInMinutes());
  _senders.race.SendRaceFinishEvent(player.levelProgress, player.positionNumber,
                                    static_cast<float>(time.count()), ResultOf(container));
}

// Pairs a reward type with its analytics name and the amount that the user holds now. Hints come
// from the user's record, coins from the currency service.
RaceAnalyticsTracker::Stock RaceAnalyticsTracker::StockOf(RewardType type) const {
  using namespace AnalyticsConstants;
  const Record::UserData& user = _user.UserData();
  switch (type) {
    case RewardType::ColorHint: return {DefaultBoosterName, user.boosterData->colorHintsCount};
    case RewardType::CategoryHint: return {CategoryBoosterName, user.boosterData->categoryHintsCount};
    case RewardType::Anagram: return {AnagramBoosterName, user.anagramData.anagramHintsCount};
    case RewardType::Blanks: return {BlankBoosterName, user.blanksData.hintsCount};
    case RewardType::GameCurrency: return {Coins, _coins.Core().Balance()};
  }
  // Reached by a value outside the listed types, which gets an empty name and a count of 0.
  return {};
}

void RaceAnalyticsTracker::SendRaceItemCollected(const RewardData& reward, LevelType levelType) {
  // With the reward already granted, the current count includes the added one: 3 hints and a
  // reward of 2 are reported as 5 and 2.
  const Stock stock = StockOf(reward.rewardType);
  _senders.items.SendGetBooster({.isFree = true,
                                 .collectedType = RaceScreenName,
                                 .currentCount = stock.count,
                                 .addedCount = reward.rewardAmount,
                                 .levelNum = _user.GetLevelNumberByType(levelType),
                                 .placement = ResultScreenSource,
                                 .itemName = stock.itemName,
                                 .levelTypeString = Engine::NameOf(levelType),
                                 .levelType = levelType});
}

void RaceAnalyticsTracker::SendPopupShowEvent(const std::string& popupName, const std::string& placement,
                                              bool isAutoOpen, int levelNum,
                                              AnalyticsLevelType analyticsLevelType) {
  _senders.screens.SendPopupShowEvent(
      {.name = popupName,
       .placement = placement,
       .type = isAutoOpen ? AnalyticAutoOpenTypeName : AnalyticClickOpenTypeName,
       .levelType = analyticsLevelType,
       .levelNum = levelNum});
}

void RaceAnalyticsTracker::SendPopupActionEvent(const std::string& popupName, const std::string& placement,
                                                PlayerClickType playerClickType, int levelNum,
                                                AnalyticsLevelType analyticsLevelType) {
  // The popup's type is left at its default here. It is filled in only when the popup is shown.
  _senders.screens.SendPopupActionEvent(
      {.name = popupName, .placement = placement, .levelType = analyticsLevelType, .levelNum = levelNum},
      std::string(ToAnalyticsName(playerClickType)));
}

void RaceAnalyticsTracker::SendScreenShowEvent(const std::string& placement) {
  _senders.screens.SendScreenShowEvent({.name = RaceScreenName, .placement = placement});
}

void RaceAnalyticsTracker::SendScreenActionEvent(PlayerClickType playerClickType) {
  // The race screen is its own placement for a click, while the show event takes the placement
  // from the caller.
  _senders.screens.SendScreenActionEvent({.name = RaceScreenName, .placement = RaceScreenName},
                                         std::string(ToAnalyticsName(playerClickType)));
}

void RaceAnalyticsTracker::SendTutorialStepEvent(int stepOrder, int secCount, int levelNum) {
  // The sender's order differs from this method's: the level number comes first and the step
  // follows the random level number. These are all plain numbers, so a swap would still compile.
  _senders.tutorials.SendTutorialEvent(levelNum, RaceScreenName, _user.RandomLevelNum(), stepOrder,
                                       RaceScreenName, secCount);
}

}  // namespace Tilvane
