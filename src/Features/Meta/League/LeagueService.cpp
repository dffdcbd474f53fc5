/*
 * Answers the game's questions about the league and passes progress on to LeaguePersistent.
 * Status() weighs the settings, the device's appearance and unseen news anew at each call, and the
 * methods that record progress check it first. For a win to count, UpdateIsActiveForWin must run
 * while the league is active, before IncreaseWinCounter.
 */
#include "Features/Meta/League/LeagueService.h"

#include "Features/Common/Device/DeviceDataProvider.h"
#include "Features/Common/Logging/Logger.h"
#include "Features/Meta/League/LeaguePersistent.h"
#include "Features/Meta/League/LeagueScreen.h"
#include "Features/Meta/League/LeagueSettings.h"
#include "Modules/Di/Disposable.h"
#include "Modules/Di/Factory.h"

namespace Tilvane {

Engine::Task<> LeagueService::Initialize() {
  _features.RegisterFeature(*this);
  if (IsActive()) co_await _persistent.InitializeNextLeagueIfNeeded();
}

FeatureStatus LeagueService::Status() const {
  const auto appearance = _device.DeviceData().appearanceData.currentAppearance;
  if (!_settings.IsEnabled() || appearance != Device::AppearanceType::Redesign)
    return FeatureStatus::Disabled;
  if (!_settings.IsAvailable()) return FeatureStatus::Pending;
  const bool hasNews = !_persistent.HasShownTutorial() || _persistent.RequiredLeagueResultScreen();
  return hasNews ? FeatureStatus::UpdateAvailable : FeatureStatus::Active;
}

void LeagueService::UpdateFeatureStatus() {
  if (IsActive()) _persistent.StartNextLeagueIfNeeded();
}

bool LeagueService::IsResultPositiveToShowOnMainScreen() const { return _persistent.IsPromotionWaiting(); }

LeagueId LeagueService::CurrentLeagueId() const { return _persistent.CurrentLeagueId(); }

std::string LeagueService::CurrentLeagueName() const { return LeagueNameOf(CurrentLeagueId()); }

int LeagueService::StarsAmount() const { return _persistent.StarsAmount(); }

void LeagueService::UpdateIsActiveForWin() {
  if (IsActive()) _persistent.SetIsActiveForWin();
}

// The stored mark alone isn't enough: the league may have stopped being active since it was set.
bool LeagueService::IsActiveForWin() const { return _persistent.IsActiveForWin() && IsActive(); }

void LeagueService::IncreaseWinCounter() {
  if (IsActiveForWin()) _persistent.IncreaseLeagueCounters();
}

void LeagueService::IncreaseRewardedLevelCounter() {
  if (IsActive()) _persistent.IncreaseRewardedLevelCounter();
}

Engine::Task<> LeagueService::ShowLeagueScreen(std::string placement) {
  // Sets the flag and tests its old value in one step. A second call returns before the guard
  // below exists, so it can't end the running visit.
  if (std::exchange(_isVisiting, true)) co_return;
  // Stands outside the try block, so it also runs after a failure. The flag is cleared before the
  // signal, so a listener can open the league again at once.
  const Velmora::Disposable close([this] {
    _isVisiting = false;
    LeagueScreenClosed();
  });
  try {
    const auto screen = _factory.Create<LeagueScreen>();
    co_await screen->ShowScreen(std::move(placement));
  } catch (...) {
    Logger().Error(std::current_exception(), "The visit to the league has failed");
  }
}

}  // namespace Tilvane
