/*
 * Passes show requests on to the elements of the formats and marks the session tracker while a
 * full-screen ad is shown. Init registers that tracker and then hands over to the subclass, which
 * calls OnInitComplete when its SDK has started; there the elements get their callback and begin
 * to load. Rewarded and interstitial requests both end in Show, and the comparer may let an
 * interstitial serve a rewarded request.
 */
#include "Modules/Ads/Core/BaseAdsService.h"

#include "Modules/Ads/AdsSettings.h"
#include "Modules/Ads/Core/AdsEvents.h"
#include "Modules/Ads/Core/AdsSessionTracker.h"
#include "Modules/Ads/Core/NeftaUnitIdsProvider.h"
#include "Modules/Di/Disposable.h"

namespace Velmora {

namespace {

// Stands in until SetCallback is called, so that OnInitComplete can dereference _callback without
// a check.
struct NullAdsInfoUpdateCallback : IAdsInfoUpdateCallback {
  void OnEcpmReceived(double, AdElementType, const std::string&) override {}
} noCallback;

}  // namespace

BaseAdsService::BaseAdsService(const Services& services, Elements elements)
    : _services(services),
      _elements(std::move(elements)),
      _comparer({.selectActiveAds = services.settings.defaultSelectActiveAds,
                 .selectProfitable = services.settings.defaultSelectProfitable,
                 .showSelectAnalytics = services.settings.defaultShowSelectAnalytics,
                 .isExcludeNetworksLogicActive = true},
                services.analytics),
      _callback(&noCallback) {}

void BaseAdsService::Init(const AdsFloorLogicConfig& floors) {
  _tracksSessions =
      _services.applicationEvents.AddListener(_services.sessionTracker, ListenerPriorityLevel::Normal);
  InternalInit(floors);
}

void BaseAdsService::OnInitComplete() {
  IAdsElement* const elements[] = {_elements.interstitial.get(), _elements.rewarded.get(),
                                   _elements.banner.get()};
  // The elements get the callback that is set at this moment; a later SetCallback changes the
  // pointer here, not what they were given. All three are initialised before the first one loads.
  for (IAdsElement* element : elements) element->Init(*_callback);
  for (IAdsElement* element : elements) element->Load();
}

bool BaseAdsService::RuntimeUpdateUnitIds(const AdsUnitIdsConfig& unitIds) {
  return _services.unitIds.TryApply(unitIds);
}

Engine::Task<bool> BaseAdsService::ShowRewardedVideoAsync(AdsShowPayload payload) {
  // The placement type below stays "reward" even when the interstitial is chosen, since it
  // describes the request and not the element.
  const bool isVideo =
      _comparer.GetActiveAds(*_elements.rewarded, *_elements.interstitial).Type() == AdElementType::Rewarded;
  co_return co_await Show(isVideo ? *_elements.rewarded : *_elements.interstitial,
                          AddPlacementType(std::move(payload), AdPlacementTypeReward));
}

Engine::Task<bool> BaseAdsService::ShowInterstitialAsync(AdsShowPayload payload) {
  return Show(*_elements.interstitial, AddPlacementType(std::move(payload), AdPlacementTypeInter));
}

Engine::Task<bool> BaseAdsService::Show(BaseFullScreenElement& element, AdsShowPayload payload) {
  // Leaves before the "needed" event, so a request without a ready ad sends nothing and does not
  // touch the session state.
  if (!element.IsReady()) co_return false;
  const AdsEvent needed =
      element.Type() == AdElementType::Rewarded ? AdsEvents::RewardedNeeded : AdsEvents::InterNeeded;
  needed.Send(_services.analytics, element.GetAdNeededAnalyticsParams(payload.placement));

  AdsSessionTracker& sessions = _services.sessionTracker;
  sessions.SetAdsState(true);
  // Takes the state back when the coroutine ends, also when ShowAsync throws.
  const Disposable inactive([&sessions] { sessions.SetAdsState(false); });
  co_return co_await element.ShowAsync(std::move(payload));
}

void BaseAdsService::ShowBanner() {
  // The exchange returns the old value, so a repeated call does not reach the element again.
  if (!std::exchange(_bannerIsActive, true)) _elements.banner->Show();
}

void BaseAdsService::HideBanner() {
  if (std::exchange(_bannerIsActive, false)) _elements.banner->Hide();
}

}  // namespace Velmora
