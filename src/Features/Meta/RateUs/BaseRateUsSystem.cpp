/*
 * Decides after a win whether the rating prompt is due, asks through a dialog if the player hasn't
 * answered yet, and goes on to the native prompt after a "yes". TryToDisplayDialog compares
 * progress with the next configured threshold, Ask runs the dialog, and OnRateUs handles the
 * answer from either route. The last threshold asked and the loyalty are kept in the device data,
 * and so decide what later calls do.
 */
#include "Features/Meta/RateUs/BaseRateUsSystem.h"

#include "Features/Common/Analytics/LevelAnalyticsSender.h"
#include "Features/Common/Device/DeviceDataProvider.h"
#include "Features/Common/Screens/ScreenService.h"
#include "Features/Common/User/UserDataProvider.h"
#include "Features/Meta/RateUs/RateUsDialog.h"
#include "Modules/InternetReachability/InternetReachability.h"

namespace Tilvane {

BaseRateUsSystem::BaseRateUsSystem(Services& services, std::unique_ptr<IScreenService> screens)
    : _services(services), _screens(std::move(screens)) {}

BaseRateUsSystem::~BaseRateUsSystem() = default;

Engine::Task<bool> BaseRateUsSystem::TryToDisplayDialog(int levelNum, int randomLevelNum,
                                                        AnalyticsLevelType levelType) {
  Device::RateUsData& stored = _services.device.DeviceData().rateUsData;
  // Three cases: no value means not answered yet, false ends the matter for good, and true skips
  // the dialog further down.
  const std::optional<bool> answer = stored.IsPlayerLoyal();
  if (answer == false || !_services.remote.Config().isEnabled) co_return false;
  _levelNum = levelNum;
  _randomLevelNum = randomLevelNum;
  _levelType = levelType;

  const int next = _services.remote.Config().GetNextRateUs(stored.lastAsk);
  // The trivia count has to exceed the threshold: with next at 10, a total of 10 isn't due and 11
  // is.
  const bool isDue = _services.user.HasPassed(next) || _services.trivia.TotalLevelProgress() > next;
  if (!isDue) co_return false;
  if (answer) {
    // Set before OnRateUs, whose save then stores the threshold together with the answer.
    stored.lastAsk = next;
    OnRateUs(true);
    co_return true;
  }
  if (!_services.network.IsReachable()) {
    _services.logger.Debug("[BaseRateUsSystem] The network is not reachable");
    // Due but not asked: the caller still gets true, while lastAsk stays as it was, so a later win
    // can try the same threshold again.
    co_return true;
  }
  co_return co_await Ask(next);
}

Engine::Task<bool> BaseRateUsSystem::Ask(int threshold) {
  OnShowRateUs();
  auto dialog =
      co_await _screens->LoadScreenAssetAsync<RateUsDialog>(DialogAssetKey, ScreenLocation::PopupContainer);
  if (!dialog) co_return false;
  // Only now, so that a dialog that can't be loaded doesn't use up the threshold.
  _services.device.DeviceData().rateUsData.lastAsk = threshold;
  // Saved before the dialog is shown, so leaving the game without an answer doesn't bring the
  // question back at this threshold.
  _services.device.Save();

  co_await dialog->ShowPopup();
  const Velmora::Disposable published = _services.openDialog.Attach(*dialog);
  const Engine::Connection answered = dialog->RateUs.Subscribe([this](bool rate) { OnRateUs(rate); });
  // The caller passes the number of the next level, so one less is the level just won: 12 is
  // reported as 11.
  _services.analytics.SendRateUsShownEvent(Engine::NameOf(_levelType), _levelNum - 1, _randomLevelNum);
  co_await dialog->WaitForDestroy();
  dialog.Release();  // it destroys itself when it has faded out
  co_return true;
}

void BaseRateUsSystem::OnRateUs(bool rate) {
  Device::RateUsData& stored = _services.device.DeviceData().rateUsData;
  // Has to be checked before SetLoyalty below. A player who already said "yes" comes here without
  // seeing the dialog, so no viewed event is sent.
  if (!stored.IsPlayerLoyal()) {
    _services.analytics.SendRateUsViewedEvent(Engine::NameOf(_levelType), _levelNum - 1, _randomLevelNum,
                                              rate);
  }
  OnRateUsShown(rate);
  stored.SetLoyalty(rate);
  _services.device.Save();
  if (rate) DisplayNativeRateUs();
}

}  // namespace Tilvane
