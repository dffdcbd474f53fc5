/*
 * Turns the life of an ad into analytics events, and into the parameters and JSON that go with a
 * show. Reports of failed loads and failed displays share one set of error fields and one failure
 * id, which moves on once the event has been sent. When an ad loads, the factory packs the SDK's
 * data into an AdElementInfo, and that record later feeds both the show's parameters and its
 * custom data. A stored mark per ad format keeps the first-ad event from being sent twice.
 */
#include "Modules/Ads/Mediation/AdElementsAnalytics.h"

#include "Modules/Ads/Core/AdTools.h"
#include "Modules/Ads/Core/AdsEvents.h"
#include "Modules/Ads/Core/AdsStatesService.h"
#include "Modules/Ads/Core/AnalyticsEventIdProvider.h"

namespace Velmora {

namespace {

constexpr PerFormat<AdsEvent> LoadFailed{.interstitial = AdsEvents::ADIntLoadFailed,
                                         .rewarded = AdsEvents::ADRWLoadFailed};
constexpr PerFormat<AdsEvent> DisplayFailed{.interstitial = AdsEvents::ADIntDisplayFailed,
                                            .rewarded = AdsEvents::ADRWDisplayFailed};

// CreateCustomData fills this aggregate by position, so the order of the three members matters.
// The keys are the names the JSON uses and may differ from the members: eventId goes out as
// ad_display_id.
struct CustomData {
  void Fields(auto& field) {
    field("level_type", payload.levelType);
    field("level_order", payload.levelOrder);
    field("level_id", payload.levelId);
    field("placement", payload.placement);
    field("ad_display_id", eventId);
    field("ad_placement_type", payload.adPlacementType);
    field("creative_identifier", info.creativeIdentifier);
    field("latency", info.latencyMillis);
  }

  AdsShowPayload payload;
  int eventId;
  AdElementInfo info;
};

// Reads no counter itself: the caller passes the id in and has to move the counter on afterwards.
AnalyticsParams FailureParams(const std::string& unitId, int eventId, const AdErrorInfo& error) {
  return {{"ad_unit_name", unitId},
          {"ad_display_id", eventId},
          {"error_code", ToString(error.code)},
          {"error_message", error.message},
          {"mediated_network_error_code", error.mediatedNetworkErrorCode},
          {"mediated_network_error_message", error.mediatedNetworkErrorMessage},
          {"ad_load_failure_info", error.adLoadFailureInfo},
          {"waterfall_name", error.waterfall.ToString()},
          {"latency_millis", error.latencyMillis}};
}

}  // namespace

void AdElementsAnalytics::LogAdsLoaded(const AdInfo& ad, AdElementType type,
                                       IAdsInfoUpdateCallback& callback) const {
  // A blank or whitespace-only format leaves before the callback as well, so such an ad passes on
  // no revenue and sets no mark.
  if (ad.adFormat.find_first_not_of(" \t\r\n") == std::string::npos) return;
  // Guarded, because the element has yet to complete its load.
  Guarded("Keeping the eCPM", [&] { callback.OnEcpmReceived(ad.revenue, type, ad.networkName); });
  // The mark is separate for each format string: a format "X" is kept under "AdECPM_X". It is set
  // before the event goes out, so a later load of that format stops at the check.
  const std::string mark = "AdECPM_" + ad.adFormat;
  if (preferences.Get<int>(mark) != 0) return;
  preferences.Set(mark, 1);
  AdsEvents::ADECPMValue.Send(analytics, {{"ad_format", ad.adFormat}, {"value", ad.revenue}});
}

void AdElementsAnalytics::ReportFailedLoad(AdElementType type, const std::string& unitId,
                                           const AdErrorInfo& error) const {
  // The id is read before it is increased; the other way round, the event would carry the id of
  // the next failure.
  LoadFailed[type].Send(analytics, FailureParams(unitId, eventIds.FailedEventId(), error));
  eventIds.IncreaseFailedId();
}

void AdElementsAnalytics::ReportFailedDisplay(AdElementType type, const std::string& unitId,
                                              const AdErrorInfo& error, const AdInfo& ad) const {
  AnalyticsParams params{{"placement", ad.placement}, {"ad_source", ADPlatform}};
  // The common error fields join the placement and source set above. Revenue is sent as 0 whatever
  // the ad's own revenue was, since the display failed.
  params.Set(FailureParams(unitId, eventIds.FailedEventId(), error))
      .Add({{"creative_id", ad.creativeIdentifier},
            {"revenue", 0},
            {"revenue_precision", ad.revenuePrecision},
            {"network_placement", ad.networkPlacement},
            {"dsp_name", ad.dspName}});
  DisplayFailed[type].Send(analytics, params);
  eventIds.IncreaseFailedId();
}

AdElementInfo AdElementInfoFactory::Create(const std::string& adUnitID, const AdInfo& ad,
                                           const std::string& adUnitName) {
  // The request id and the floor are not known here and keep their defaults; the dynamic
  // strategies fill them in after the load.
  return {.network = ad.networkName,
          .placement = ad.placement,
          .adFormat = ad.adFormat,
          .adPlatform = ADPlatform,
          .adUnitID = adUnitID,
          .currency = UsdCurrencyId,
          .waterfallInfoName = ad.waterfall.name,
          .revenue = ad.revenue,
          .waterfallInfoTestName = ad.waterfall.testName,
          .adUnitName = adUnitName,
          .creativeIdentifier = ad.creativeIdentifier,
          .latencyMillis = ad.latencyMillis};
}

AnalyticsParams AdElementsAnalytics::ConstructAddNeeded(const std::string& placement,
                                                        const AdElementInfo* info) const {
  // The current id is kept before the counter moves. If it stands at 7, these parameters carry 7
  // and a later CreateCustomData reads 8.
  const int eventId = eventIds.EventId();
  eventIds.IncreaseId();
  if (!info) return {{"placement", placement}, {"ad_display_id", eventId}};
  // The same revenue goes out under two keys, and ad_unit_name carries the unit's id, not the
  // built name.
  AnalyticsParams params{{"placement", placement},          {"ad_format", info->adFormat},
                         {"ad_platform", info->adPlatform}, {"ad_source", info->network},
                         {"ad_unit_name", info->adUnitID},  {"currency", info->currency},
                         {"value", info->revenue},          {"af_revenue", info->revenue},
                         {"ad_display_id", eventId},        {"creative_identifier", info->creativeIdentifier},
                         {"latency", info->latencyMillis}};
  return params.AddText("request_id", info->requestId).AddText("ad_floor", info->adFloor);
}

std::string AdElementsAnalytics::CreateCustomData(const AdsShowPayload& payload,
                                                  const AdElementInfo* info) const {
  // Reads the event id without moving it on. With no ad info, the creative and the latency come
  // from a default AdElementInfo.
  return ToJson(CustomData{payload, eventIds.EventId(), info ? *info : AdElementInfo()});
}

}  // namespace Velmora
