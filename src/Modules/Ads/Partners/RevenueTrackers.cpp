/*
 * Passes the revenue of a shown ad on to Mintegral and Pangle. Each tracker starts its SDK in
 * Initialize, and Track then takes the AdInfo out of the report and converts it to what that SDK
 * accepts.
 */
#include "Modules/Ads/Partners/RevenueTrackers.h"

#include "Modules/Ads/Core/AdTools.h"
#include "Modules/Login/AppsFlyerIdProvider.h"
#include "Platform/Ads/PartnerSdks.h"

namespace Velmora {

namespace {

struct PangleRevenue {
  // Pairs each JSON key with its member for ToJson, so renaming a key here changes what Pangle
  // receives.
  void Fields(auto& field) {
    field("revenue", revenue);
    field("country_code", countryCode);
    field("network_name", ad.networkName);
    field("ad_unit_id", ad.adUnitIdentifier);
    field("ad_format", ad.adFormat);
    field("placement", ad.placement);
    field("network_placement", ad.networkPlacement);
    field("device_ad_mediation_platform", mediationPlatform);
  }

  AdInfo ad;
  std::string countryCode;
  // Computed from ad, so ad has to stay declared above it: members are initialized in the order of
  // their declaration.
  std::string revenue = PriceToText(ad.revenue);
  std::string mediationPlatform = "applovin_max_sdk";
};

}  // namespace

void MintegralTracker::Initialize() {
  _platformUid = _appsFlyer.AppsFlyerId();
  _mintegral.Initialize(_settings.androidAppId, _settings.androidAppKey);
}

void MintegralTracker::Track(const TrackerParams& revenueInfo) {
  // The SDK gets a pointer to the AdInfo inside the report, so nothing is copied here.
  const auto ad = revenueInfo.find(FullAdInfo);
  if (ad != revenueInfo.end())
    _mintegral.TrackRevenue("AppsFlyer", _platformUid, std::any_cast<AdInfo>(&ad->second));
}

void AndroidPangleTracker::Initialize() {
  _pangle.Initialize(_settings.androidAppKey, _settings.isDebugEnabled);
}

void AndroidPangleTracker::Track(const TrackerParams& revenueInfo) {
  const auto ad = revenueInfo.find(FullAdInfo);
  if (ad == revenueInfo.end()) return;
  // Only the ad and the country are given; the other two members take their defaults. This
  // any_cast copies the AdInfo and throws if the entry holds another type.
  _pangle.SetAdRevenue(ToJson(PangleRevenue{std::any_cast<AdInfo>(ad->second), _mediation.CountryCode()}));
}

}  // namespace Velmora
