#pragma once

#include "Modules/Ads/Core/AdElement.h"
#include "Platform/Ads/MediationSdk.h"

namespace Engine {
class Preferences;
}

namespace Velmora {

class AnalyticsEventIdProvider;
class IAnalyticsService;

namespace AdElementInfoFactory {

AdElementInfo Create(const std::string& adUnitID, const AdInfo& ad, const std::string& adUnitName);

}  // namespace AdElementInfoFactory

// What the elements report about their ads.
struct AdElementsAnalytics {
  // Passes the revenue to the callback, and reports the installation's first ad of each format.
  void LogAdsLoaded(const AdInfo& ad, AdElementType type, IAdsInfoUpdateCallback& callback) const;

  // These take the next failure id.
  void ReportFailedLoad(AdElementType type, const std::string& unitId, const AdErrorInfo& error) const;
  void ReportFailedDisplay(AdElementType type, const std::string& unitId, const AdErrorInfo& error,
                           const AdInfo& ad) const;

  // Takes the next event id, so the custom data of the show that follows is one ahead.
  AnalyticsParams ConstructAddNeeded(const std::string& placement, const AdElementInfo* info) const;
  std::string CreateCustomData(const AdsShowPayload& payload, const AdElementInfo* info) const;

  IAnalyticsService& analytics;
  AnalyticsEventIdProvider& eventIds;
  Engine::Preferences& preferences;
};

}  // namespace Velmora
