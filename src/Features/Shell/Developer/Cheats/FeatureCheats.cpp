/*
 * Builds the console entries of the groups that each belong to one feature, and carries them out.
 * Most entries change a feature's saved record, save it and leave the feature to react; coins also
 * need their listeners told by hand. Haptics and streak keep their chosen number in the console
 * and look it up when the action runs. The ad entries partly steer the ad services and partly edit
 * the script that the simulated SDK follows.
 */
#include "Features/Shell/Developer/Cheats/FeatureCheats.h"

#include <csignal>

#include "Engine/Core/EnumName.h"
#include "Features/Common/Haptics/HapticsService.h"
#include "Features/Common/User/UserDataProvider.h"
#include "Features/Economy/Ads/IAdsServiceFacade.h"
#include "Features/Economy/Currency/CurrencyService.h"
#include "Features/Meta/ChestQuest/ChestQuestDataProvider.h"
#include "Features/Meta/Race/RaceEventDataProvider.h"
#include "Features/Meta/Streak/StreakPopupPresenter.h"
#include "Features/Meta/Streak/StreakService.h"
#include "Features/Modes/Trivia/Progress/TriviaProgressDataProvider.h"
#include "Features/Shell/Developer/SkippedTime.h"
#include "Features/Shell/Notifications/NotificationManager.h"
#include "Modules/Clock/DateTimeWrapper.h"
#include "Platform/Ads/AdScript.h"
#include "Platform/Ads/MediationSdk.h"

namespace Tilvane {

namespace {
constexpr auto Action = CheatEntry::Action;
}

// --- System ---

std::vector<CheatEntry> SystemCheats::Entries() {
  return {
      Action("Fatal Error Crash", [] { std::abort(); }),
      Action("Access Violation Crash", [] { std::raise(SIGSEGV); }),
      Action("Fire Notification", [this] { FireNotification(); }),
      Action("Skip 1 Hour", [this] { SkipHours(1); }),
      Action("Skip 1 Day", [this] { SkipHours(24); }),
      Action("Skip 1 Week", [this] { SkipHours(7 * 24); }),
  };
}

// The device's clock counts on from its new time. That of a server follows the uptime.
void SystemCheats::SkipHours(int hours) {
  // The offset between the clocks has to be taken before the jump, since SkipTo changes the wall
  // time it is derived from. With wall time 1000, real time 40 and a skip of one hour, the lead is
  // 960 + 3600 = 4560. The wall clock jumps to 4600, and the new source gives 40 + 4560 = 4600 as
  // well, so it goes on without a second jump.
  const double seconds = hours * 3600.0;
  // Skips add up: two of one hour make 7200 seconds.
  _skipped.seconds += seconds;
  const double lead = _loop.WallTime().Now() - _loop.RealTime().Now() + seconds;
  _loop.WallTime().SkipTo(_loop.WallTime().Now() + seconds);
  // The source captures the loop and not this group, so it stays valid for as long as the loop
  // does.
  _loop.SetWallTimeSource([&loop = _loop, lead] { return loop.RealTime().Now() + lead; });
}

void SystemCheats::FireNotification() {
  _notifications.ScheduleNotification({.title = "Test Notify",
                                       .body = "Body text",
                                       .fireTime = Velmora::DateTimeWrapper::Now() + std::chrono::seconds(5),
                                       .hasPlainTexts = true});
}

// --- League ---

std::vector<CheatEntry> LeagueCheats::Entries() {
  return {
      CheatEntry::Variable(CheatVariables::LeagueCompleteLevels,
                           [this](int value) { SetUserLevelsCount(value); }),
      CheatEntry::Readout("League Penalty Countdown", [this] { return PenaltyCountdown(); }),
      Action("League: End Week", [this] { EndWeek(); }),
  };
}

// Dates the week as the last one, with all that the player has won in it.
void LeagueCheats::EndWeek() {
  Record::LeagueData& league = _user.UserData().leagueData;
  // The three dates move together, so the last win keeps its place within the week: a week from
  // the 8th to the 15th with a win on the 12th becomes the 1st to the 8th with a win on the 5th.
  for (Velmora::DateTime* date : {&league.startDate, &league.endDate, &league.lastWinDate})
    *date = *date + -std::chrono::weeks(1);
  _user.Save();
}

void LeagueCheats::SetUserLevelsCount(int value) {
  _user.UserData().leagueData.completeLevelsCount = value;
  _user.Save();
}

int LeagueCheats::PenaltyCountdown() const {
  const auto& balance = _user.UserData().leagueData.currentUserLeaguesBalance;
  // A player without a balance record reads as 0, the same as one whose countdown has run out.
  return balance ? balance->penaltyCountdown : 0;
}

// --- Chest quest ---

std::vector<CheatEntry> ChestQuestCheats::Entries() {
  return {
      Action("Chest Quest: Leave Last Level", [this] { PreCompleteQuest(); }),
      Action("Chest Quest: Complete", [this] { CompleteQuest(); }),
  };
}

// Sets the progress as if the quest's levels had been won, with or without the last. With
// averageKeysCount 10 and distributed keys 2, 3 and 5, including the last level gives 10 saved
// keys, 3 complete levels and the popup. Without it there are 10 - 5 = 5 saved keys, 2 complete
// levels and no popup.
void ChestQuestCheats::Advance(bool includesLastLevel) {
  Record::ChestQuestData& data = _quest.ChestQuestData();
  // The check also protects back() below, which needs at least one element.
  if (data.distributedKeys.empty()) return;  // no quest has begun
  data.savedKeysCount = data.averageKeysCount - (includesLastLevel ? 0 : data.distributedKeys.back());
  data.collectedKeysCount = 0;
  data.completeLevelsCount = static_cast<int>(data.distributedKeys.size()) - (includesLastLevel ? 0 : 1);
  data.requiredQuestPopup = includesLastLevel;
  _quest.SaveData();
}

// --- Race ---

std::vector<CheatEntry> RaceCheatsRemake::Entries() {
  return {Action("Race: End", [this] { EndRace(); })};
}

void RaceCheatsRemake::EndRace() {
  // A race in another state keeps its end time. A running one is not finished here: its end is
  // moved to the present moment, and its state is left as it is.
  if (_race.RaceUserData().raceState != RaceState::Running) return;
  _race.RaceUserData().raceEventEndTime = Velmora::DateTimeWrapper::Now();
  _race.Save();
}

// --- Haptics ---

std::vector<CheatEntry> HapticsCheats::Entries() {
  return {
      CheatEntry::Variable(CheatVariables::HapticsFeedbackType),
      Action("Play Haptics Feedback", [this] { PlayHapticsFeedback(); }),
  };
}

void HapticsCheats::PlayHapticsFeedback() {
  // The variable has no handler of its own, so its number is fetched from the console by label. It
  // may be one that HapticsType doesn't list, and such a number is played as None.
  const HapticsType type{static_cast<int>(_console.Entry(CheatVariables::HapticsFeedbackType.label).Value())};
  _haptics.Play(std::ranges::count(Engine::ValuesOf<HapticsType>(), type) > 0 ? type : HapticsType::None);
}

// --- Trivia, coins and streak ---

std::vector<CheatEntry> TriviaCheats::Entries() {
  return {
      // Only drops the round under way, whatever the number.
      CheatEntry::Variable(CheatVariables::SelectTriviaLevel,
                           [this](double) { _progress.ClearSavedProgressAndSave(); }),
      Action("Play Trivia Mode", [this] { _notifier.RequestTriviaMode(); }),
      Action("Clear Trivia Progress", [this] { _progress.ClearAllData(); }),
  };
}

std::vector<CheatEntry> CurrencyCheats::Entries() {
  // The entries' lambdas capture this reference and so read the saved record itself, which must
  // stay where it is. Each setter passes the other amount along unchanged, because SetBalance
  // replaces both.
  const Record::UserResource& balance = _user.UserData().currencyData.balance;
  return {
      CheatEntry::Setting(
          CheatVariables::FreeCoins, [&] { return balance.BalanceFree(); },
          [&](int coins) { SetBalance(balance.BalancePaid(), coins); }),
      CheatEntry::Setting(
          CheatVariables::PaidCoins, [&] { return balance.BalancePaid(); },
          [&](int coins) { SetBalance(coins, balance.BalanceFree()); }),
  };
}

void CurrencyCheats::SetBalance(int paid, int free) {
  Record::UserResource& balance = _user.UserData().currencyData.balance;
  // The old total has to be read before the reset, as the listeners are told both totals.
  const int before = balance.Balance();
  // Without the reset, the amounts below would be added to the old ones instead of replacing them.
  balance = {};
  balance.AddPaid(paid);
  balance.AddFree(free);
  _user.Save();
  // The record was written directly, so the change is announced here, once the new amounts are
  // saved.
  _coins.Core().BalanceChanged(before, balance.Balance());
  _coins.OverlayService().UpdateState();
}

std::vector<CheatEntry> StreakCheats::Entries() {
  return {
      CheatEntry::Variable(CheatVariables::StreakCurrentDay),
      Action("Streak - Show Popup", [this] { ShowPopup(); }),
      Action("Streak - Show Tutorial",
             [this] {
               // Shares _showing with ShowPopup, so a tap is ignored while either the popup or the
               // tutorial is still running.
               if (_showing.IsIdle()) _showing.Start(_popups.ShowTutorialAsync());
             }),
  };
}

// As after a win on the chosen day. A milestone pays nothing.
void StreakCheats::ShowPopup() {
  if (!_showing.IsIdle()) return;
  const int day = static_cast<int>(_console.Entry(CheatVariables::StreakCurrentDay.label).Value());
  const auto milestone = _streak.NextMilestone();
  // With the next milestone on day 7, days 7 and 9 show it as reached, with its reward, while day
  // 6 shows a plain update with a reward of 0. When no milestone is left, it is a plain update
  // too.
  const bool isReached = milestone && day >= milestone->day;
  _showing.Start(_popups.ShowPopupWithArgsAsync(
      {.mode = isReached ? StreakPopupMode::MilestoneReached : StreakPopupMode::StreakUpdated,
       .currentDay = day,
       .previousDay = day - 1,
       .nextMilestoneDay = _streak.NextMilestoneDay(),
       .lastClaimedMilestoneDay = _streak.LastClaimedMilestoneDay(),
       .milestoneReward = isReached ? milestone->reward : 0}));
}

// --- Ads ---

std::vector<CheatEntry> AdsCheats::Entries() {
  // The value is a reference parameter, so the lambdas stay bound to the script's own field after
  // this helper returns. The script must therefore outlive the entries.
  const auto revenue = [](const CheatVariable& variable, double& value) {
    return CheatEntry::Setting(variable, [&] { return value; }, [&](double dollars) { value = dollars; });
  };
  return {
      Action("Show Mediation Debugger", [this] { _mediation.ShowMediationDebugger(); }),
      Action("Enable Creative Debugger", [this] { _mediation.SetCreativeDebuggerEnabled(true); }),
      Action("Disable Creative Debugger", [this] { _mediation.SetCreativeDebuggerEnabled(false); }),
      Action("Show Banner", [this] { _ads.ShowBanner(); }),
      Action("Hide Banner", [this] { _ads.HideBanner(); }),
      Action("Enable select active ads", [this] { SetSelectionRule(_isActiveAds, true); }),
      Action("Disable select active ads", [this] { SetSelectionRule(_isActiveAds, false); }),
      Action("Enable profitable ads", [this] { SetSelectionRule(_isProfitableAds, true); }),
      Action("Disable profitable ads", [this] { SetSelectionRule(_isProfitableAds, false); }),
      Action("Enable new ads analytics", [this] { SetSelectionRule(_isAdsAnalytics, true); }),
      Action("Disable new ads analytics", [this] { SetSelectionRule(_isAdsAnalytics, false); }),
      CheatEntry::Variable(CheatVariables::InterstitialAds,
                           [this](bool isOn) { _ads.SetInterDisabledByCheats(isOn); }),
      CheatEntry::Variable(CheatVariables::RewardedAds,
                           [this](bool isOn) { _ads.SetRewardedDisabledByCheats(isOn); }),
      CheatEntry::Variable(CheatVariables::BannerAds,
                           [this](bool isOn) { _ads.SetBannerDisabledByCheats(isOn); }),
      // What the simulated SDK does from now on. An ad that is loaded keeps its revenue.
      CheatEntry::Choice("Video: Load", _script.formats.rewarded.load),
      CheatEntry::Choice("Video: Outcome", _script.formats.rewarded.show),
      revenue(CheatVariables::VideoRevenue, _script.formats.rewarded.revenue),
      CheatEntry::Choice("Interstitial: Load", _script.formats.interstitial.load),
      CheatEntry::Choice("Interstitial: Outcome", _script.formats.interstitial.show),
      revenue(CheatVariables::InterstitialRevenue, _script.formats.interstitial.revenue),
      CheatEntry::Choice("Banner: Load", _script.formats.banner.load),
      revenue(CheatVariables::BannerRevenue, _script.formats.banner.revenue),
  };
}

// The other two rules are sent as the tester has left them, not as they are configured.
void AdsCheats::SetSelectionRule(bool& rule, bool isOn) {
  // The rule is a reference to one of the three members and is stored first, because the note and
  // the configuration below are built from the members. Switching one rule sends the three
  // together: with active ads on already, enabling profitable ads sends both as true.
  rule = isOn;
  _script.Note("selection: active {0}, profitable {1}, analytics {2}", _isActiveAds, _isProfitableAds,
               _isAdsAnalytics);
  _ads.SetAdvertisingSelectionConfig({.selectActiveAds = _isActiveAds,
                                      .selectProfitable = _isProfitableAds,
                                      .showSelectAnalytics = _isAdsAnalytics,
                                      .isExcludeNetworksLogicActive = true});
}

}  // namespace Tilvane
