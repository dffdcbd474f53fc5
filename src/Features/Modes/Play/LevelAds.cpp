/*
 * Runs the ads and coin offers around one level. Initialize stores the screen and the field, picks
 * what triggers ad breaks and wires the buttons; it has to come first, since the breaks, the shop
 * and the video all read those two pointers. Ad break, video and shop each have a task scope of
 * their own, and a new task starts only while its scope is idle. Stop sets a flag that is checked
 * before any of the three starts.
 */
#include "Features/Modes/Play/LevelAds.h"

#include "Features/Common/Analytics/AnalyticsConstants.h"
#include "Features/Common/Logging/Logger.h"
#include "Modules/Tools/ScopedBlock.h"

namespace Tilvane {

namespace {

constexpr int AdsTimeOutForLimitationTimer = 10;  // with fewer seconds left, the player is not interrupted
constexpr int AdsBreakDelay = 3;                  // steps of a second
constexpr double AdsDelay = 1.75;                 // in place of the countdown
constexpr double AdsAdditionDelay = 0.5;          // after the countdown

constexpr const char* InLevel = "InLevel";
constexpr const char* DailyInLevel = "daily_InLevel";

}  // namespace

void LevelAds::Initialize(GameplayScreen& screen, GameFieldHandler& field) {
  _screen = &screen;
  _field = &field;
  _services.ads.UpdateLevelStartTime();
  // Read once here, so a later change of the setting does not switch the trigger in the middle of
  // a level.
  _followsSwaps = Settings().gameplayInterIntervalSwitcherEnabled.defaultValue;
  if (_followsSwaps) {
    // NOLINTNEXTLINE(*-capturing-lambda-coroutines): the field keeps the closure while it awaits it
    field.OnAdsTriggerAfterSwap = [this](bool isLevelCompleted) -> Engine::Task<> {
      // The break runs in its own scope, so the field's await ends without waiting for the ad.
      co_return TryShowInGameAds(isLevelCompleted);
    };
  }

  UpdateShopView();
  // Shared by the shop button and the coin counter. A tap is dropped, not queued, while the field
  // is in process or an earlier request is still open.
  const auto openShop = [this] {
    if (!_isStopped && _shop.IsIdle() && !_field->IsInProcess()) _shop.Start(OpenShop());
  };
  _shopClicked = screen.ShopButtonClick.Subscribe(openShop);
  _counterClicked = CoinCounter().Clicked.Subscribe(openShop);
  screen.UpdateRVButton(_services.coinVideo);
  _videoClicked = screen.RVClick.Subscribe([this] {
    if (!_isStopped && _video.IsIdle() && _services.coinVideo.IsAvailable())
      _video.Start(ShowVideoForCoins());
  });
  CoinCounter().ConnectToScreen(screen);
  Velmora::BlockSystem& gate = CoinCounter().InteractivityBlocker;
  gate.Allow(this);
  // Undoes the Allow above when Stop empties the handle or this object is destroyed. The gate is
  // captured by reference, so it must still exist then.
  _coinCounterAllowed = Velmora::Disposable([this, &gate] { gate.Disallow(this); });
}

void LevelAds::Stop() {
  _isStopped = true;
  // Only the ad break is cancelled; a video or a shop visit that is already running goes on to its
  // end.
  _adBreak.Cancel();
  _coinCounterAllowed = {};
}

std::shared_ptr<void> LevelAds::BlockCoinCounter(const void* source) {
  // The shared pointer hides the type of the handle from the caller; the block ends with its last
  // copy.
  return std::make_shared<Velmora::Disposable>(
      Velmora::ScopedBlock(CoinCounter().InteractivityBlocker, source));
}

// --- Interstitials ---

Engine::Task<> LevelAds::ShowRestartInterstitial() {
  return _services.interstitials.TryShow(AdAt("OnRestart"), _services.user.LevelNum());
}

void LevelAds::StartMainMenuInterstitial() {
  _services.interstitials.TryStart(AdAt("OnMainMenu"), _services.user.LevelNum());
}

void LevelAds::OnCategoryComplete(bool isLevelComplete) {
  // When swaps are the trigger, the field's callback asks for the break, so a completed category
  // must not ask as well.
  if (!_followsSwaps) TryShowInGameAds(isLevelComplete);
}

void LevelAds::TryShowInGameAds(bool isLevelCompleted) {
  if (isLevelCompleted || _isStopped || !_adBreak.IsIdle()) return;
  const bool isDefault = _field->GetLevelType() == LevelType::Default;
  if (!_services.ads.IsInLevelAdsAvailable(isDefault ? InLevel : DailyInLevel)) return;
  const int timeLeft = _services.user.LimitationTimeLeft();
  // Zero or less does not count as time running out: 9 seconds left skips the break, while 10 and
  // 0 both let it through.
  if (timeLeft > 0 && timeLeft < AdsTimeOutForLimitationTimer) {
    return Logger().Debug("In level interstitial is disabled by timeout, time left: {0}", timeLeft);
  }
  _adBreak.Start(ShowInLevelInterstitial());
}

Engine::Task<> LevelAds::ShowInLevelInterstitial() {
  Engine::Clock& clock = _services.loop.RealTime();
  const LevelType levelType = _field->GetLevelType();
  if (Settings().gameplayAdBreakEnabled.defaultValue && !_services.noAds.IsActive()) {
    // The wait comes before each step: 3 appears after one second, 2 after two and 1 after three.
    // With the addition, the ad is requested after 3.5 seconds.
    for (int step = AdsBreakDelay; step > 0; --step) {
      co_await clock.Delay(1);
      _screen->UpdateAdsBreakView(step, true);
    }
    co_await clock.Delay(AdsAdditionDelay);
    _services.levelAnalytics.SendAdBreakEvent(_services.user.GetLevelNumberByType(levelType),
                                              _services.user.RandomLevelNum(), ToAnalytics(levelType));
  } else {
    co_await clock.Delay(AdsDelay);
  }
  // Taken only now, so the level's timers run on through the countdown or the delay. The pause is
  // held by this coroutine and ends with it, also when the break is cancelled.
  const auto pause = _field->PauseTimers();
  co_await _services.interstitials.Show(AdAt(levelType == LevelType::Daily ? DailyInLevel : InLevel));
}

AdsShowPayload LevelAds::AdAt(std::string placement) const {
  const LevelType levelType = _field->GetLevelType();
  return {.placement = std::move(placement),
          .levelId = _services.user.LevelData()->levelUniqId,
          .levelType = ToAnalyticsWord(levelType),
          .levelOrder = _services.user.GetLevelNumberByType(levelType)};
}

// --- The shop ---

Engine::Task<> LevelAds::OpenShop() {
  const auto pause = _field->PauseTimers();
  const LevelType type = _field->GetLevelType();
  co_await _services.shop.RequestShopView(
      type == LevelType::Events ? AnalyticsConstants::LiveopsKey : AnalyticsConstants::GameScreenKey, type);
  // Refreshed after the visit, so the view shows the feature status and the coin video as they are
  // now.
  UpdateShopView();
}

void LevelAds::UpdateShopView() {
  _screen->UpdateShopView(_services.features.GetFeatureStatus(FeatureType::Shop), _services.coinVideo);
}

// --- Coins for a video ---

Engine::Task<> LevelAds::ShowVideoForCoins() {
  const auto pause = _field->PauseTimers();
  const LevelType levelType = _field->GetLevelType();
  if (!co_await _services.coinVideo.Use(ToAnalytics(levelType))) {
    // Without a reward the timers stay paused until the player has closed the no-internet popup.
    co_await _services.loop.Until([this] { return !_services.videos.IsNoInternetPopupOpen(); });
    co_return;
  }
  CurrencyService& currency = _services.coinVideo.Service();
  const int reward = currency.RV().RewardNum();
  _field->UpdateBoosterView();  // a hint may be affordable now
  co_await CoinCounter().AnimateFlyOverScreen(_screen, reward);
  // Sent once the coins have landed, with the balance read at that moment. The reward was read
  // before the animation, so the counter and the event report the same number.
  _services.itemAnalytics.SendGetBooster({.collectedType = AnalyticsConstants::AdRewardedKey,
                                          .currentCount = currency.Core().Balance(),
                                          .addedCount = reward,
                                          .levelNum = _services.user.GetLevelNumberByType(levelType),
                                          .placement = AnalyticsConstants::GameScreenKey,
                                          .itemName = AnalyticsConstants::Coins,
                                          .levelType = levelType});
}

}  // namespace Tilvane
