/*
 * Compares the running version with the configured ones, keeps the verdict in two flags and later
 * shows the matching prompt. CheckForceAndSoftUpdates has to run first: both flags start as false,
 * and while they are, InitializeForceUpdate returns without a popup.
 */
#include "Features/Shell/Menu/MenuUpdateCheck.h"

#include "Features/Common/Analytics/AnalyticsConstants.h"
#include "Features/Common/Logging/Logger.h"
#include "Features/Shell/Menu/ForceUpdateScreen.h"
#include "Modules/Clock/DateTimeWrapper.h"

namespace Tilvane {

namespace {

// The comparison is strict: a game at exactly the required version is up to date.
bool IsOutdated(const Config::ForceUpdateData& update) {
  return update.enabled && Velmora::AppVersion::Current() < update.requiredVersion;
}

}  // namespace

void MenuUpdateCheck::CheckForceAndSoftUpdates() {
  const Config::RemoteConfigs& config = _configs.GetConfig().data.configs;
  const Velmora::DateTime now = Velmora::DateTimeWrapper::Now();
  // Rounded down to whole hours. With an interval of 24, a prompt shown 23 hours and 59 minutes
  // ago counts as 23 and is not due; at 24 hours it is.
  const auto hours =
      std::chrono::floor<std::chrono::hours>(now - _user.UserData().lastSoftUpdateShowDate).count();
  _isForceUpdateRequired = IsOutdated(config.forceUpdate);
  _isSoftUpdateRequired = IsOutdated(config.softUpdate) && hours >= config.softUpdate.hoursInterval;

  Velmora::ILogger& logger = Logger();
  // When a forced update is due too, the soft prompt is not the one shown, so its interval must
  // not start.
  if (_isSoftUpdateRequired && !_isForceUpdateRequired) {
    _user.SetLastSoftUpdateDate(now);
    logger.Debug("CheckForceAndSoftUpdates - updated soft update date to {0}", Velmora::ToRoundTripText(now));
  }
  SendAnalytics();
}

void MenuUpdateCheck::SendAnalytics() {
  if (_isForceUpdateRequired) _forceAnalytics.SendForceUpdateShown(_user.LevelNum(), _user.RandomLevelNum());
  if (_isSoftUpdateRequired) {
    _uiAnalytics.SendPopupShowEvent({.name = AnalyticsConstants::SoftUpdateKey,
                                     .placement = AnalyticsConstants::MainKey,
                                     .levelNum = _user.LevelNum()});
  }
}

Engine::Task<> MenuUpdateCheck::InitializeForceUpdate() {
  if (!IsAnyUpdateRequired()) co_return;
  co_await _popups.Show<ForceUpdateScreen>(
      {.address = "ForceUpdatePopup"}, [this](ForceUpdateScreen& prompt) {
        const Config::RemoteConfigs& config = _configs.GetConfig().data.configs;
        // The forced prompt wins when both flags are set.
        _isForceUpdateRequired
            ? prompt.Initialize(config.forceUpdate.androidStoreUrl, UpdatePopupType::ForceUpdate)
            : prompt.Initialize(config.softUpdate.androidStoreUrl, UpdatePopupType::SoftUpdate);
      });
}

}  // namespace Tilvane
