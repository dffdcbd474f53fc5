#pragma once

#include <atomic>
#include <mutex>
#include <vector>

#include "Engine/Async/TaskScope.h"
#include "Modules/Ads/Core/PartnerNetworks.h"
#include "Modules/Analytics/AnalyticsParams.h"
#include "Platform/AppsFlyerSdk.h"

namespace Engine {
class Loop;
}

namespace Velmora {

class IAnalyticsService;

// One paid impression, as each destination wants it.
struct RevenueInfo {
  // For an entry that waits in the queue: whether `external` is taken for the same impression.
  bool IsEqual(const RevenueInfo& external) const;

  AnalyticsParams adRevenuePaidParams, adImpressionParams, adImpressionFacebook;
  double revenue = 0;
  TrackerParams adImpressionTrackers;
  AppsFlyerAdRevenue logRevenueAppsflyer;
  AppsFlyerSdk::Params adParamRevenueAppsflyer;
};

// Collects paid impressions and reports them at every full second of its run. It wakes the loop only when
// there are any.
class BaseMarketingEventsSystem {
 public:
  struct Services {
    Engine::Loop& loop;
    IAnalyticsService& analytics;
    RevenueTrackerProvider& trackers;
    AppsFlyerSdk& appsFlyer;
  };

  explicit BaseMarketingEventsSystem(const Services& services) : _services(services) {}
  virtual ~BaseMarketingEventsSystem() = default;

  virtual void Init();

  // Any thread may call it. An entry equal to one that still waits is dropped.
  void AddNewPaidInfo(RevenueInfo info);

 private:
  Engine::Task<> ProcessNewAdInfo();
  void Report(const RevenueInfo& info) const;

  const Services _services;
  double _startTime = 0;
  std::mutex _mutex;
  std::vector<RevenueInfo> _revenuePaidInfo;
  std::atomic<bool> _hasNewInfo = false;
  Engine::Connection _watching;
  Engine::TaskScope _work;
};

}  // namespace Velmora
