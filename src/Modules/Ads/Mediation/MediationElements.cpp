/*
 * Puts interstitial, rewarded and banner ads behind one load cycle. For a full-screen format,
 * PreInit builds the element for the chosen floor strategy; loading, showing and ad info are then
 * forwarded to it, and it reports back through the listener calls that drive the cycle. PreInit
 * has to come before Init, because an adapter without an element skips Init, loads nothing and
 * shows nothing. The banner has no such element and follows the SDK's loaded and failed events
 * instead.
 */
#include "Modules/Ads/Mediation/MediationElements.h"

#include "Modules/Ads/Core/AdsStatesService.h"
#include "Modules/Ads/Core/NeftaUnitIdsProvider.h"
#include "Modules/Ads/Mediation/DynamicFloorElements.h"
#include "Modules/Ads/Mediation/FixedFloorElements.h"

namespace Velmora {

namespace {

std::unique_ptr<FullScreenElement> CreateElement(FloorType floorType, const FullScreenElement::Setup& setup) {
  switch (floorType) {
    case FloorType::NoFloor: return std::make_unique<NoFloorElement>(setup);
    case FloorType::Levels: return std::make_unique<LevelsFloorElement>(setup);
    case FloorType::Control: return std::make_unique<ControlFloorElement>(setup);
    case FloorType::Dynamic: return std::make_unique<DynamicFloorElement>(setup);
    case FloorType::DynamicV3:
      // Without an optimization layer on the route, this case falls out of the switch and the
      // result is null, so the adapter gets no element and ShowAsync yields false.
      if (setup.services.route.Layer()) return std::make_unique<DynamicV3FloorElement>(setup);
  }
  return nullptr;
}

}  // namespace

// --- The full-screen formats ---

void FullScreenAdapter::PreInit(FloorType floorType, const AdsFloorLogicConfig& config) {
  _element = CreateElement(floorType, {_services, *this, Type(), config});
}

void FullScreenAdapter::Init(IAdsInfoUpdateCallback& callback) {
  if (_element) _element->Init(callback);
}

std::vector<std::string> FullScreenAdapter::GetUnitIds() const {
  return _element ? _element->GetUnitIds() : std::vector<std::string>();
}

AnalyticsParams FullScreenAdapter::GetAdNeededAnalyticsParams(const std::string& placement) {
  return _services.analytics.ConstructAddNeeded(placement, Info());
}

Engine::Task<bool> FullScreenAdapter::ShowAsync(AdsShowPayload payload) {
  if (!_element) co_return false;
  co_return co_await _element->ShowAsync(std::move(payload));
}

std::string FullScreenAdapter::BaseUnitId() const {
  return _services.unitIds.GetUnitId(UnitGroup::Default, Type());
}

void FullScreenAdapter::InternalLoad() {
  SetState(AdsStates::Loading);  // first, because a ladder of floors sets a state of its own
  if (_element) _element->Load();
}

// --- The banner ---

void NeftaBanner::Init(IAdsInfoUpdateCallback& callback) {
  // The handler keeps callback by reference, so the callback has to outlive this subscription.
  _loaded = _banner.Loaded.Subscribe([this, &callback](const std::string& unitId, const AdInfo& ad) {
    SetState(AdsStates::LoadedSuccess);
    _services.analytics.LogAdsLoaded(ad, Type(), callback);
    _info = AdElementInfoFactory::Create(unitId, ad, _services.names.BuildAdUnitName(Type()));
    _isBannerReady = true;
    // Repeats a Show that was made before the ad arrived. After Hide the flag is false, so a newly
    // loaded ad does not bring the banner back.
    if (_isShowed) Show();
  });
  _loadFailed = _banner.LoadFailed.Subscribe([this](const std::string&, const AdErrorInfo&) {
    // Only readiness is withdrawn here; _isShowed stays as it is, so the next successful load
    // shows a wanted banner again.
    _isBannerReady = false;
    OnLoadFailed();
  });
}

std::vector<std::string> NeftaBanner::GetUnitIds() const {
  return _services.settings.GetAllIds(UnitGroup::Default, Type());
}

void NeftaBanner::Show() {
  _isShowed = true;
  _banner.Show(BaseUnitId());
}

void NeftaBanner::Hide() {
  _isShowed = false;
  _banner.Hide(BaseUnitId());
}

std::string NeftaBanner::BaseUnitId() const {
  return _services.unitIds.GetUnitId(UnitGroup::Default, Type());
}

void NeftaBanner::InternalLoad() {
  SetState(AdsStates::Loading);
  const bool isTop = _services.settings.bannerPosition == BannerPosition::Top;
  _banner.Create(BaseUnitId(), isTop ? BannerPosition::Top : BannerPosition::Bottom);
  _services.route.sdk.SetUnitParameter(Type(), BaseUnitId(), "adaptive_banner", "true");
}

}  // namespace Velmora
