#include "Features/Shell/Developer/Cheats/FeatureCheats.h"

#include <csignal>

#include "Engine/Core/EnumName.h"
#include "Features/Common/Haptics/HapticsService.h"
#include "Features/Common/User/UserDataProvider.h"
#include "Features/Economy/Ads/IAdsServiceFacade.h"
#include "Features/Meta/ChestQuest/ChestQuestDataProvider.h"
#include "Features/Modes/Trivia/Progress/TriviaProgressDataProvider.h"
#include "Features/Shell/Notifications/NotificationManager.h"
#include "Modules/Clock/DateTimeWrapper.h"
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
  };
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
  };
}

void LeagueCheats::SetUserLevelsCount(int value) {
  _user.UserData().leagueData.completeLevelsCount = value;
  _user.Save();
}

int LeagueCheats::PenaltyCountdown() const {
  const auto& balance = _user.UserData().leagueData.currentUserLeaguesBalance;
  return balance ? balance->penaltyCountdown : 0;
}

// --- Chest quest ---

std::vector<CheatEntry> ChestQuestCheats::Entries() {
  return {
      Action("Chest Quest: Leave Last Level", [this] { PreCompleteQuest(); }),
      Action("Chest Quest: Complete", [this] { CompleteQuest(); }),
  };
}

void ChestQuestCheats::Advance(bool includesLastLevel) {
  Record::ChestQuestData& data = _quest.ChestQuestData();
  if (data.distributedKeys.empty()) return;  // no quest has begun
  data.savedKeysCount = data.averageKeysCount - (includesLastLevel ? 0 : data.distributedKeys.back());
  data.collectedKeysCount = 0;
  data.completeLevelsCount = static_cast<int>(data.distributedKeys.size()) - (includesLastLevel ? 0 : 1);
  data.requiredQuestPopup = includesLastLevel;
  _quest.SaveData();
}

// --- Haptics ---

std::vector<CheatEntry> HapticsCheats::Entries() {
  return {
      CheatEntry::Variable(CheatVariables::HapticsFeedbackType),
      Action("Play Haptics Feedback", [this] { PlayHapticsFeedback(); }),
  };
}

void HapticsCheats::PlayHapticsFeedback() {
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
  return {
      CheatEntry::Readout("Free Coins",
                          [this] { return _user.UserData().currencyData.balance.BalanceFree(); }),
      CheatEntry::Readout("Paid Coins",
                          [this] { return _user.UserData().currencyData.balance.BalancePaid(); }),
  };
}

std::vector<CheatEntry> StreakCheats::Entries() {
  return {CheatEntry::Variable(CheatVariables::StreakCurrentDay)};
}

// --- Ads ---

std::vector<CheatEntry> AdsCheats::Entries() {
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
  };
}

// The other two rules are sent as the tester has left them, not as they are configured.
void AdsCheats::SetSelectionRule(bool& rule, bool isOn) {
  rule = isOn;
  _ads.SetAdvertisingSelectionConfig({.selectActiveAds = _isActiveAds,
                                      .selectProfitable = _isProfitableAds,
                                      .showSelectAnalytics = _isAdsAnalytics,
                                      .isExcludeNetworksLogicActive = true});
}

}  // namespace Tilvane
