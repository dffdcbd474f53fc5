/*
 * Loads full-screen ads with a floor obtained from a server, and decides when a new floor is
 * needed. A closed ad from a supported network leads to a request before the next load; a failed
 * load leads either to a new request or to a plain wait and another load. The shared base keeps
 * the floor in its logic object, sets it on the unit just before loading and copies it into the
 * info of the loaded ad. The two strategies differ in how they treat the time before a first floor
 * exists and in what they use as a fallback.
 */
#include "Modules/Ads/Mediation/DynamicFloorElements.h"

#include "Modules/Ads/Core/NeftaUnitIdsProvider.h"
#include "Modules/Ads/Floors/ApplovinFloorService.h"
#include "Modules/Sessions/SessionService.h"

namespace Velmora {

using Engine::Task;

namespace {

// A configuration without a dynamic section gives the defaults of DynamicConfig for both formats.
DynamicAdUnitConfig TuningOf(const FullScreenElement::Setup& setup) {
  const DynamicConfig both = setup.config.dynamic.value_or(DynamicConfig());
  return setup.type == AdElementType::Rewarded ? both.rewarded : both.interstitial;
}

}  // namespace

BaseDynamicElement::BaseDynamicElement(const Setup& setup)
    : FullScreenElement(setup),
      _logic(_type, TuningOf(setup), _services.loop.GameTime(), _services.preferences) {}

void BaseDynamicElement::InternalInit() {
  FullScreenElement::InternalInit();
  _logic.LoadImpressionNumber();
}

void BaseDynamicElement::OnAdLoadedEvent(const std::string& unitId, const AdInfo& ad) {
  // The base must run first: it creates a fresh _info, which the lines below dereference and
  // complete with the floor's data.
  FullScreenElement::OnAdLoadedEvent(unitId, ad);
  _logic.ResetTries();
  _info->requestId = _logic.RequestId();
  _info->adFloor = _logic.AdFloor();
}

// Both arguments are taken by value because the coroutine outlives the event that delivered them.
// After an ad from an unsupported network no request is made, and the next load uses the floor
// already in force.
Task<> BaseDynamicElement::PrepareNextLoad(std::string unitId, AdInfo closedAd) {
  if (_logic.IsSupportNetwork(closedAd.networkName))
    co_await RequestAdFloor(closedAd.revenue, closedAd.networkName, unitId);
}

void BaseDynamicElement::LoadWithFloor(const std::string& unitId) {
  // The floor has to be on the unit before the load starts, or the load would go out with the
  // previous value.
  _services.route.sdk.SetUnitParameter(_type, unitId, DynamicFloorLogic::BidFloorKey, _logic.AdFloor());
  LoadUnit(unitId);
}

Task<> BaseDynamicElement::LoadWithNewFloor(double revenue, std::string networkName) {
  co_await RequestAdFloor(revenue, std::move(networkName), UnitId());
  // Loads whether or not the request brought an answer; Load then works with the floor that is in
  // force.
  Load();
}

Task<> BaseDynamicElement::LoadAfter(Task<bool> wait) {
  // A wait that ends in false loads nothing.
  if (co_await std::move(wait)) Load();
}

// --- Dynamic ---

std::vector<std::string> DynamicFloorElement::GetUnitIds() const {
  return _services.floors.UnitsOf(FloorType::Dynamic, _type);
}

std::string DynamicFloorElement::UnitId() const {
  return _services.unitIds.GetUnitId(UnitGroup::Dynamic, _type);
}

// Without a floor the unit is loaded without setting the parameter at all.
void DynamicFloorElement::Load() { _logic.AdFloor().empty() ? LoadUnit(UnitId()) : LoadWithFloor(UnitId()); }

void DynamicFloorElement::OnAdLoadFailedEvent(const std::string&, const AdErrorInfo& error) {
  SetState(AdsStates::LoadedFailed);
  // Until a first request has completed there is no revenue or network to ask with, so even a
  // no-fill just waits and loads again. Other errors do the same and keep the floor.
  if (!_requestData || !DynamicFloorLogic::IsNoFill(error))
    return _work.Start(LoadAfter(_logic.ErrorRetry().TryStartRetry()));
  _logic.IncrementImpressionTry();
  _work.Start(LoadWithNewFloor(_requestData->revenue, _requestData->networkName));
}

Task<DynamicFloorData> DynamicFloorElement::RequestAdFloor(double revenue, std::string networkName,
                                                           std::string) {
  const bool isInitial = !_requestData;
  if (!co_await _logic.WaitForTurn()) co_return std::nullopt;
  const auto answer = co_await _services.floorServer.RequestFloor(
      _logic.MakeRequest(revenue, networkName, UnitId(), isInitial));
  // Has to come before _requestData is set, as an empty one marks the first request. If that first
  // request fails for an ad with revenue 0.02, the fallback is made from 0.02; if a later one
  // fails, the floor in force stays.
  if (!_logic.TryTake(answer) && !_requestData) _logic.UseFallbackFloor(revenue);
  _requestData = {revenue, networkName};
  co_return answer;
}

// --- DynamicV3 ---

DynamicV3FloorElement::DynamicV3FloorElement(const Setup& setup)
    : BaseDynamicElement(setup),
      _dynamicUnitId(_services.unitIds.GetUnitId(UnitGroup::DynamicV3, _type)),
      _fallbackUnitId(_services.unitIds.GetUnitId(UnitGroup::DynamicV3Fallback, _type)),
      _saved(_type, _services.preferences) {}

std::vector<std::string> DynamicV3FloorElement::GetUnitIds() const {
  return _services.floors.UnitsOf(FloorType::DynamicV3, _type);
}

void DynamicV3FloorElement::InternalInit() {
  BaseDynamicElement::InternalInit();
  // Needs the impression number that the base has just loaded, because it decides whether the
  // first-load step is skipped.
  _saved.Load(_logic.ImpressionNumber());
}

// Once the fallback unit is chosen, it stays for the rest of this step in this run.
Task<> DynamicV3FloorElement::LoadFirst() {
  if (_selectedUnitId.empty()) _selectedUnitId = _dynamicUnitId;
  // A fallback unit chosen earlier skips the server. Otherwise no answer, an empty floor or a set
  // useFallback each lead to the fallback unit, which is loaded without a floor.
  if (_selectedUnitId != _fallbackUnitId) {
    const auto answer = co_await RequestAdFloor(0, FliAdSource, _selectedUnitId);
    if (answer && !answer->adFloor.empty() && !answer->useFallback)
      co_return LoadWithFloor(_selectedUnitId = _dynamicUnitId);
  }
  LoadUnit(_selectedUnitId = _fallbackUnitId);
}

Task<> DynamicV3FloorElement::LoadDynamic() {
  _selectedUnitId = _dynamicUnitId;
  // A floor left by an earlier request is used as it is. Without one, the remembered ad supplies
  // the revenue and network to ask with.
  if (_logic.AdFloor().empty())
    co_await RequestAdFloor(_saved.Revenue(), _saved.NetworkName(), _dynamicUnitId);
  LoadWithFloor(_dynamicUnitId);
}

void DynamicV3FloorElement::OnAdLoadedEvent(const std::string& unitId, const AdInfo& ad) {
  BaseDynamicElement::OnAdLoadedEvent(unitId, ad);
  // Remembering the ad also ends the first-load step, so an ad from an unsupported network leaves
  // that step open.
  if (_logic.IsSupportNetwork(ad.networkName)) _saved.Remember(ad);
}

void DynamicV3FloorElement::OnAdLoadFailedEvent(const std::string& unitId, const AdErrorInfo& error) {
  SetState(AdsStates::LoadedFailed);
  _services.analytics.ReportFailedLoad(_type, unitId, error);
  const bool isNoFill = DynamicFloorLogic::IsNoFill(error);
  if (isNoFill) _logic.IncrementImpressionTry();
  // During the first-load step each failure, no-fill or not, waits the first delay and goes
  // through LoadFirst again. The try was counted above, so it counts in both steps.
  if (!_saved.WasFliShown()) return _work.Start(LoadAfter(_logic.ErrorRetry().WaitFirstDelay()));
  _work.Start(isNoFill ? LoadWithNewFloor(_saved.Revenue(), _saved.NetworkName())
                       : LoadAfter(_logic.ErrorRetry().TryStartRetry()));
}

Task<DynamicFloorData> DynamicV3FloorElement::RequestAdFloor(double revenue, std::string networkName,
                                                             std::string unitId) {
  const bool isInitial = !_requestedAdFloorOnce;
  if (!co_await _logic.WaitForTurn()) co_return std::nullopt;
  DynamicV3FloorRequest request{_logic.MakeRequest(revenue, networkName, unitId, isInitial),
                                _services.sessions.SessionNumber()};
  // Zero tells the server that the first-load step is still on, so afterwards the number is at
  // least 1. A count of 3 goes out as 0 during the step; a count of 0 goes out as 1 after it.
  request.impressionNumber = _saved.WasFliShown() ? std::max(request.impressionNumber, 1) : 0;
  // Set only once the turn has come, so a request that was turned away leaves the next one
  // initial.
  _requestedAdFloorOnce = true;
  const auto answer = co_await _services.floorServer.RequestV3Floor(std::move(request));
  // During the first-load step no fallback floor is made, because LoadFirst turns to the fallback
  // unit instead.
  if (!_logic.TryTake(answer) && _logic.AdFloor().empty() && _saved.WasFliShown())
    _logic.UseFallbackFloor(revenue);
  co_return answer;
}

}  // namespace Velmora
