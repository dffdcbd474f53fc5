#pragma once

#include "Modules/Ads/AdsService.h"

namespace Velmora {

class IAdsElement;
class IAnalyticsService;

// Decides whether the interstitial is shown in place of a rewarded video.
class AdsElementsComparer {
 public:
  AdsElementsComparer(AdsElementsCompareConfig config, IAnalyticsService& analytics)
      : _config(std::move(config)), _analytics(analytics) {}

  void UpdateConfig(const AdsElementsCompareConfig& config) { _config = config; }

  // One of the two. A swap is reported if the configuration says so.
  const IAdsElement& GetActiveAds(const IAdsElement& rewarded, const IAdsElement& interstitial) const;

 private:
  bool IsComparable(const IAdsElement& element) const;

  AdsElementsCompareConfig _config;
  IAnalyticsService& _analytics;
};

}  // namespace Velmora
