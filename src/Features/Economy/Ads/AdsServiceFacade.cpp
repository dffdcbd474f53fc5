/*
 * Puts the game's own conditions between its callers and the ad service. Init copies the remote
 * rules and hooks up two signals, after which interstitials and banners pass their gates here
 * before they reach the service. Two time stamps, for the last interstitial and the level start,
 * are compared with configured intervals, and the player's progress with configured levels.
 */
#include "Features/Economy/Ads/AdsServiceFacade.h"

#include "Engine/Loop/Loop.h"
#include "Features/Common/Config/ConfigsProvider.h"
#include "Features/Common/User/TriviaLevelProgress.h"
#include "Features/Common/User/UserDataProvider.h"
#include "Features/Economy/Ads/AdsDataRepository.h"
#include "Features/Economy/NoAds/NoAdsPersistent.h"
#include "Platform/Ads/MediationSdk.h"

namespace Tilvane {

namespace {

// The match is exact and case-sensitive. These names wait gameplayInterInterval between
// interstitials; others wait interAdsTimeout.
bool IsGameplayPlacement(std::string_view placement) {
  return placement == "InLevel" || placement == "daily_InLevel" || placement == "OnTriviaScreen";
}

}  // namespace

void AdsServiceFacade::Init() {
  SetCallback(*this);
  const Config::RemoteConfigs& configs = _services.configs.GetConfig().data.configs;
  _rules = configs.applovinAds;
  _selectActiveAds = configs.adsData.selectActiveAds;
  // With the switch off, the cool-down starts here. With it on, InitLastADShowTime starts it
  // later.
  if (!_rules.interAdsTimeoutSwitcherEnabled.defaultValue) _lastADShowTime = Now();

  _noAdsChanged = _services.noAds.NoAdsChanged.Subscribe([this](const std::string&, const std::string&) {
    // ShowBanner tests the no-ads state only when it is called, so a banner already on screen has
    // to be taken down here.
    if (_services.noAds.IsActive()) HideBanner();
  });
  _interstitialLoaded = _services.sdk.FullScreen(Velmora::AdElementType::Interstitial)
                            .Loaded.Subscribe([this](const std::string&, const Velmora::AdInfo& ad) {
                              InterstitialAdLoaded(ad.revenue);
                            });
}

void AdsServiceFacade::InitLastADShowTime() {
  if (_rules.interAdsTimeoutSwitcherEnabled.defaultValue) _lastADShowTime = Now();
}

void AdsServiceFacade::OnEcpmReceived(double ecpm, Velmora::AdElementType, const std::string&) {
  _services.adsData.UpdateEcpm(ecpm);
}

// --- Showing ---

Engine::Task<bool> AdsServiceFacade::ShowRewardedVideoAsync(AdsShowPayload payload) {
  if (_isDisabledByCheats.rewarded) co_return true;
  co_return co_await _adsService.ShowRewardedVideoAsync(std::move(payload));
}

Engine::Task<bool> AdsServiceFacade::ShowInterstitialAsync(AdsShowPayload payload) {
  // A refusal here returns before the time stamp is touched, so it does not prolong the cool-down.
  if (_services.noAds.IsActive() || !IsInterstitialTimerBurnedOut(payload.placement) ||
      _isDisabledByCheats.interstitial) {
    co_return false;
  }
  const bool isShown = co_await _adsService.ShowInterstitialAsync(std::move(payload));
  // Stamped once the service has finished, so the time spent inside the ad does not count towards
  // the cool-down.
  _lastADShowTime = Now();
  co_return isShown;
}

void AdsServiceFacade::ShowBanner() {
  if (_services.noAds.IsActive() || Progress() < _rules.bannerMinLevel.defaultValue ||
      _isDisabledByCheats.banner)
    return;
  _adsService.ShowBanner();
}

// --- The gates ---

bool AdsServiceFacade::IsInLevelAdsAvailable(std::string_view placement) const {
  return IsInterstitialAdsActive() && HasPlayerEnoughProgressForGameplayInterstitial() &&
         IsEnoughTimePassedSinceLevelStart() && InterReady() && IsInterstitialTimerBurnedOut(placement);
}

bool AdsServiceFacade::IsInterstitialTimerBurnedOut(std::string_view placement) const {
  // With an interval of 60 and a last show at 100, the answer is false at 159 and true at 160.
  const auto& interval =
      IsGameplayPlacement(placement) ? _rules.gameplayInterInterval : _rules.interAdsTimeout;
  return Now() - _lastADShowTime >= interval.defaultValue;
}

bool AdsServiceFacade::HasPlayerEnoughProgressForGameplayInterstitial() const {
  return Progress() >= _rules.gameplayInterMinLevel.defaultValue;
}

bool AdsServiceFacade::IsEnoughTimePassedSinceLevelStart() const {
  return Now() - _levelStartTime >= _rules.gameplayInterInterval.defaultValue;
}

double AdsServiceFacade::Now() const { return _services.loop.WallTime().Now(); }

int AdsServiceFacade::Progress() const {
  // With 12 completed levels and a trivia progress of 20, the gates compare against 20.
  return std::max(_services.user.CompletedLevelCount(), _services.trivia.TotalLevelProgress());
}

}  // namespace Tilvane
