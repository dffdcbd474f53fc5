/*
 * Carries a full-screen ad from its load through its show to the next load, driven by the SDK's
 * events. Init subscribes to those events, and it must come before any load, since the handlers
 * use the callback it stores. ShowAsync clears two flags and waits on them, while the event
 * handlers set them to end the show and give its result. The listener hears about loads, failures
 * and the need for a new cycle, and the strategies override the steps in between.
 */
#include "Modules/Ads/Mediation/FullScreenElement.h"

#include "Engine/Loop/Loop.h"
#include "Modules/Ads/Core/AdsStatesService.h"

namespace Velmora {

FullScreenElement::FullScreenElement(const Setup& setup)
    : _services(setup.services),
      _listener(setup.listener),
      _type(setup.type),
      _ads(_services.route.Ads(_type)) {}

void FullScreenElement::Init(IAdsInfoUpdateCallback& callback) {
  _callback = &callback;
  const auto on = [this](auto& event, auto handler) { _subscriptions.push_back(event.Subscribe(handler)); };
  on(_ads.Loaded, std::bind_front(&FullScreenElement::OnAdLoadedEvent, this));
  on(_ads.LoadFailed, std::bind_front(&FullScreenElement::OnAdLoadFailedEvent, this));
  // Being displayed is enough for an interstitial to succeed; a rewarded video succeeds at its
  // reward.
  on(_ads.Displayed, [this](const std::string&, const AdInfo&) {
    OnAdDisplayedEvent();
    if (_type == AdElementType::Interstitial) _isShowSuccess = true;
  });
  on(_ads.DisplayFailed, std::bind_front(&FullScreenElement::OnAdDisplayFailedEvent, this));
  on(_ads.Hidden, [this](const std::string& unitId, const AdInfo& ad) {
    _isShowComplete = true;
    // Runs as a separate task, so a slow preparation doesn't hold up the waiting ShowAsync.
    _reloading.Start(LoadNext(unitId, ad));
  });
  on(_ads.RewardReceived,
     [this](const std::string&, const AdInfo&) { _isShowComplete = _isShowSuccess = true; });
  // Called from here and not from the constructor, where a virtual call wouldn't reach the
  // strategy's override.
  InternalInit();
}

void FullScreenElement::InitializeLayer(bool isOptimized, const std::string& dynamicUnitId,
                                        const std::string& fallbackUnitId) {
  // On the straight route there is no layer, and nothing happens.
  if (auto* layer = _services.route.Layer())
    layer->Logic(_type).Initialize(isOptimized, dynamicUnitId, fallbackUnitId);
}

void FullScreenElement::SetState(AdsStates state) { _services.states.SetState(_type, state); }

// --- Loading ---

void FullScreenElement::LoadUnit(const std::string& unitId) { _ads.Load(unitId); }

void FullScreenElement::OnAdLoadedEvent(const std::string& unitId, const AdInfo& ad) {
  _services.analytics.LogAdsLoaded(ad, _type, *_callback);
  _info = AdElementInfoFactory::Create(unitId, ad, _services.names.BuildAdUnitName(_type));
  _listener.AdElementLoadCompleted();
  _loadingFlowFinish = true;
}

void FullScreenElement::OnAdLoadFailedEvent(const std::string& unitId, const AdErrorInfo& error) {
  _services.analytics.ReportFailedLoad(_type, unitId, error);
  _listener.AdElementLoadFailed();
}

bool FullScreenElement::IsReady() const {
  const std::string unitId = UnitId();
  // After a show starts, _loadingFlowFinish is false, so a strategy that doesn't ignore it stays
  // unready until the next load event, even if the SDK already has an ad.
  return !unitId.empty() && _ads.IsReady(unitId) && (_loadingFlowFinish || IsIgnoreLoadingBlockFlow());
}

// --- Showing ---

Engine::Task<bool> FullScreenElement::ShowAsync(AdsShowPayload payload) {
  if (!IsReady()) co_return false;
  // Cleared before Show, so that an event raised during that call isn't wiped out afterwards.
  _isShowComplete = _isShowSuccess = _loadingFlowFinish = false;
  _ads.Show(UnitId(), payload.placement, _services.analytics.CreateCustomData(payload, Info()));
  // Polled, so that the game doesn't go on inside a callback of the SDK.
  co_await _services.loop.Until([this] { return _isShowComplete; });
  co_return _isShowSuccess;
}

void FullScreenElement::OnAdDisplayFailedEvent(const std::string& unitId, const AdErrorInfo& error,
                                               const AdInfo& ad) {
  if (ReportsDisplayFailure(error)) _services.analytics.ReportFailedDisplay(_type, unitId, error, ad);
  // Ends a waiting ShowAsync with false. The new cycle is asked for directly, without
  // PrepareNextLoad, as no ad has been closed.
  _isShowSuccess = false;
  _isShowComplete = true;
  _listener.AdElementRetryLoad();
}

Engine::Task<> FullScreenElement::LoadNext(std::string unitId, AdInfo closedAd) {
  co_await PrepareNextLoad(std::move(unitId), std::move(closedAd));
  _listener.AdElementRetryLoad();
}

}  // namespace Velmora
