/*
 * Opens the shop and the video for coins on request and keeps the coin counter attached to the
 * round's screen. Initialize stores the screen, and _screen then serves as the switch: while it is
 * null, Stop and RequestRewardedVideo do nothing. The shop and the video each run in their own
 * task scope, which blocks a second start and feeds IsBusy. Both raise OnCurrencyBalanceChanged
 * when they are done.
 */
#include "Features/Modes/Trivia/State/TriviaResourceService.h"

#include <algorithm>

#include "Features/Common/Analytics/AnalyticsConstants.h"
#include "Features/Common/User/UserDataProvider.h"
#include "Features/Modes/Trivia/Progress/TriviaProgressDataProvider.h"

namespace Tilvane::Trivia {

void TriviaResourceService::Initialize(UIScreen& screen) {
  if (!_services.settings.TriviaHintEnabled()) return;
  _screen = &screen;
  ICurrencyOverlayService& counter = _services.currency.OverlayService();
  // Decided once for the round: without a usable shop, the counter is still connected but gets no
  // click handler.
  if (IsShopInteractable()) {
    counter.InteractivityBlocker.Allow(this);
    _counterAllowed = Velmora::Disposable([this, &counter] { counter.InteractivityBlocker.Disallow(this); });
    _counterClicked = counter.Clicked.Subscribe([this] { OnShopOpenRequest(); });
  }
  counter.ConnectToScreen(screen);
}

void TriviaResourceService::Stop() {
  if (!_screen) return;
  _counterClicked.Disconnect();
  _counterAllowed = {};
  // The exchange clears _screen in the same step, so a repeated Stop returns at the first line.
  _services.currency.OverlayService().DisconnectFromScreen(*std::exchange(_screen, nullptr));
}

int TriviaResourceService::HintAmount() const {
  return _services.user.UserData().boosterData->colorHintsCount;
}

void TriviaResourceService::UpdateColorHintBalance(bool isHintSpend) {
  // Spending passes -1 and anything else +1, and the change is saved right away.
  _services.user.UserData().boosterData->ChangeColorHint(isHintSpend ? -1 : 1);
  _services.user.Save();
}

// --- The shop ---

bool TriviaResourceService::IsShopInteractable() const {
  return IsUsable(_services.features.GetFeatureStatus(FeatureType::Shop));
}

void TriviaResourceService::OnShopOpenRequest() {
  if (_shop.IsIdle() && IsShopInteractable()) _shop.Start(ShowShop());
}

Engine::Task<> TriviaResourceService::ShowShop() {
  co_await _services.shop.RequestShopView(AnalyticsConstants::TriviaKey, LevelType::Trivia);
  // Raised after the shop view whether or not something was bought.
  OnCurrencyBalanceChanged();
}

// --- Coins for a video ---

void TriviaResourceService::RequestRewardedVideo() {
  if (_screen && _video.IsIdle() && _services.coinVideo.IsAvailable()) _video.Start(ShowRewardedVideo());
}

Engine::Task<> TriviaResourceService::ShowRewardedVideo() {
  // A video that was not earned ends here, with no animation, no signal and no analytics.
  if (!co_await _services.coinVideo.Use(AnalyticsLevelType::trivia)) co_return;
  CurrencyService& currency = _services.currency;
  const int reward = currency.RV().RewardNum();
  co_await currency.OverlayService().AnimateFlyOverScreen(_screen, reward);
  OnCurrencyBalanceChanged();
  _services.analytics.SendGetBooster({.collectedType = AnalyticsConstants::AdRewardedKey,
                                      .currentCount = currency.Core().Balance(),
                                      .addedCount = reward,
                                      .levelNum = _services.progress.CurrentLevelNumber(),
                                      .placement = AnalyticsConstants::TriviaKey,
                                      .itemName = AnalyticsConstants::Coins,
                                      .levelType = LevelType::Trivia});
}

}  // namespace Tilvane::Trivia
