/*
 * Drives the load cycle that the ad formats share. Load starts one cycle, which gives the partner
 * a limited time to bid and then calls the format's own InternalLoad; the outcome comes back
 * through OnLoadComplete or OnLoadFailed.
 */
#include "Modules/Ads/Core/AdElement.h"

#include "Engine/Async/Combine.h"
#include "Engine/Loop/Loop.h"
#include "Modules/Ads/Core/AdsStatesService.h"
#include "Modules/Ads/Core/PartnerNetworks.h"

namespace Velmora {

BaseAdElement::BaseAdElement(const Services& services, AdElementType type)
    : _services(services), _type(type), _retryProvider(services.loop.GameTime(), {2, 4, 8, 16, 32, 64}) {}

void BaseAdElement::Load() {
  if (!std::exchange(_isLoadingStarted, true)) _work.Start(BidAndLoad());
}

Engine::Task<> BaseAdElement::BidAndLoad() {
  const auto timeLimit = [](Engine::Clock& clock) -> Engine::Task<> { co_await clock.Delay(BidTimeLimit); };
  // Whichever ends first lets the load go on, so a slow partner can't hold it up beyond
  // BidTimeLimit.
  co_await Engine::AnyOf(_services.dependedNetworks.LoadAdsElements(_type, BaseUnitId()),
                         timeLimit(_services.loop.GameTime()));
  InternalLoad();
}

void BaseAdElement::SetState(AdsStates state) { _services.states.SetState(_type, state); }

void BaseAdElement::OnLoadComplete() {
  SetState(AdsStates::LoadedSuccess);
  _isLoadingStarted = false;
  _retryProvider.ResetRetryCount();
}

void BaseAdElement::OnLoadFailed() {
  // The started flag stays set, so calls to Load during the wait don't open a second cycle. The
  // retry goes straight to InternalLoad, without a new bid.
  SetState(AdsStates::LoadedFailed);
  _work.Start(Retry());
}

Engine::Task<> BaseAdElement::Retry() {
  if (co_await _retryProvider.TryStartRetry()) InternalLoad();
}

}  // namespace Velmora
