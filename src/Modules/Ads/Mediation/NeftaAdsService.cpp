/*
 * Starts the ad SDKs in a fixed order and turns paid-ad events into revenue reports. InternalInit
 * passes on the consent, starts the partner networks and revenue trackers, and then subscribes to
 * the SDK's Initialized event. Next it picks a floor strategy for each full-screen format,
 * collects the unit ids and starts the mediation SDK with them. The rest of the start waits for
 * that event, which ends in OnInitComplete. The marketing system is separate: it subscribes one
 * handler to the paid events of the formats and builds a report from each.
 */
#include "Modules/Ads/Mediation/NeftaAdsService.h"

#include "Modules/Ads/Core/AdTools.h"
#include "Modules/Ads/Floors/ApplovinFloorService.h"
#include "Modules/Consent/Consent.h"
#include "Modules/Login/AppsFlyerIdProvider.h"

namespace Velmora {

namespace {

using UnitIds = std::vector<std::string>;

void Append(UnitIds& all, const UnitIds& more) { all.insert(all.end(), more.begin(), more.end()); }

std::string Join(const UnitIds& ids, std::string_view separator) {
  std::string text;
  // The first id is recognized by its address and not by its text, so a later duplicate of it
  // still gets a separator. With ", " the ids a, b, a give "a, b, a"; an empty list gives an empty
  // text.
  for (const std::string& id : ids) text.append(&id == &ids.front() ? "" : separator).append(id);
  return text;
}

// Whether the strategy decides itself when its units load, so that the SDK must not load them back to back.
bool TimesItsLoads(FloorType type) {
  return type == FloorType::Levels || type == FloorType::Dynamic || type == FloorType::DynamicV3;
}

}  // namespace

NeftaAdsService::NeftaAdsService(const Services& services, const MediationElementServices& elements,
                                 const StartServices& start)
    : BaseAdsService(services, {std::make_unique<FullScreenAdapter>(elements, AdElementType::Interstitial),
                                std::make_unique<FullScreenAdapter>(elements, AdElementType::Rewarded),
                                std::make_unique<NeftaBanner>(elements)}),
      _start(start) {}

void NeftaAdsService::InternalInit(const AdsFloorLogicConfig& floors) {
  _services.states.SetAll(AdsStates::InitializingSDK);
  // Consent is passed on before any network or SDK is started below, so that they start with the
  // player's answer if there is one.
  UpdateConsentStatus();
  _start.dependedNetworks.InitializeNetworks();
  _start.revenueTrackers.Initialize();

  IOptimizationLayer* layer = _start.route.Layer();
  if (layer) layer->EnableLogging(false);
  // Subscribed before the SDK is initialized at the end of this method, so that the event cannot
  // be missed.
  _sdkInitialized = _start.route.sdk.Initialized.Subscribe([this] { OnSdkInitialized(); });
  _start.route.sdk.SetUserId(_start.appsFlyer.AppsFlyerId());
  const std::string& appId = _services.settings.NeftaAppId();
  // The layer exists only on one of the routes, and it is started only when the settings hold an
  // app id for it.
  if (layer && !appId.empty()) layer->Initialize(appId);
  InitializeAppLovinMax(floors);
}

// While the form is unanswered, the SDKs are told nothing.
void NeftaAdsService::UpdateConsentStatus() {
  const ConsentFormStatus status = _start.consent.ConsentFormStatus();
  if (status != ConsentFormStatus::NotRequired && status != ConsentFormStatus::Obtained) return;
  const bool isAllowed = _start.consent.IsAdsAllowed();
  _start.route.sdk.SetHasUserConsent(isAllowed);
  if (auto* layer = _start.route.Layer()) layer->SetHasUserConsent(isAllowed);
}

void NeftaAdsService::InitializeAppLovinMax(const AdsFloorLogicConfig& floors) {
  const bool isOptimized = _start.route.IsOptimizationActive(floors);
  // Comes before the loop, which asks the same service for the floor type of each format.
  if (!isOptimized) _start.floors.Initialize(floors);

  UnitIds all, timed;
  for (BaseFullScreenElement* element : {_elements.interstitial.get(), _elements.rewarded.get()}) {
    const FloorType floorType = _start.floors.FloorTypeOf(element->Type());
    // Must precede GetUnitIds: the ids come from the element that PreInit creates, and before that
    // the list is empty.
    element->PreInit(floorType, floors);
    Append(all, element->GetUnitIds());
    // On the optimized route both full-screen formats are listed, whatever their floor type.
    // Otherwise only the strategies that time their own loads are.
    if (isOptimized || TimesItsLoads(floorType)) Append(timed, element->GetUnitIds());
  }
  Append(all, _elements.banner->GetUnitIds());

  IMediationSdk& sdk = _start.route.sdk;
  // For units a and b the value is "a,b" on the optimized route and "a, b" on the other. It is set
  // before Initialize, and not at all when no unit times its loads. Banner ids go only into the
  // list for Initialize.
  if (!timed.empty()) sdk.SetExtraParameter("disable_b2b_ad_unit_ids", Join(timed, isOptimized ? "," : ", "));
  sdk.Initialize(all);
}

void NeftaAdsService::OnSdkInitialized() {
  _services.states.SetAll(AdsStates::Initializing);
  // The floor parameters are set before OnInitComplete, so that whatever follows the completed
  // start finds them in place.
  _start.floors.SetExtraParams();
  OnInitComplete();
}

// --- Revenue ---

void NeftaMarketingEventsSystem::Init() {
  BaseMarketingEventsSystem::Init();
  for (AdEvent* paid : {&_route.Ads(AdElementType::Interstitial).RevenuePaid,
                        &_route.Ads(AdElementType::Rewarded).RevenuePaid, &_route.sdk.Banner().RevenuePaid,
                        &_route.sdk.MrecRevenuePaid}) {
    // The bound handler holds a plain pointer to this object, and the connections are kept as
    // members beside it.
    _subscriptions.push_back(
        paid->Subscribe(std::bind_front(&NeftaMarketingEventsSystem::OnAdRevenuePaid, this)));
  }
}

void NeftaMarketingEventsSystem::OnAdRevenuePaid(const std::string& unitId, const AdInfo& ad) {
  // The same payment is described once for each receiver. The paid event and AppsFlyer name the
  // unit by the id that came with the event, while the impression uses the identifier inside the
  // ad. The entry under FullAdInfo carries the whole AdInfo, which is the form the partner
  // trackers look up.
  AddNewPaidInfo({
      .adRevenuePaidParams = {{"ad_platform", ADPlatform},
                              {"ad_unit_name", unitId},
                              {"ad_format", ad.adFormat},
                              {"ad_source", ad.networkName},
                              {"value", ad.revenue},
                              {"currency", UsdCurrencyId},
                              {"af_revenue", ad.revenue}},
      .adImpressionParams = {{"ad_platform", ADPlatform},
                             {"ad_source", ad.networkName},
                             {"ad_unit_name", ad.adUnitIdentifier},
                             {"ad_format", ad.adFormat},
                             {"value", ad.revenue},
                             {"currency", UsdCurrencyId}},
      .adImpressionFacebook = {{"fb_currency", UsdCurrencyId}, {"value", ad.revenue}},
      .revenue = ad.revenue,
      .adImpressionTrackers = {{FullAdInfo, ad}},
      .logRevenueAppsflyer = {ad.networkName, "ApplovinMax", UsdCurrencyId, ad.revenue},
      .adParamRevenueAppsflyer = {{"country", _route.sdk.CountryCode()},
                                  {"ad_unit", unitId},
                                  {"ad_type", ad.adFormat},
                                  {"placement", ad.placement}},
  });
}

}  // namespace Velmora
