/*
 * Queues paid impressions from any thread and reports them in batches from the loop.
 * AddNewPaidInfo adds an entry under the mutex, raises a flag and wakes the loop. The update
 * subscription made in Init sees the flag and starts ProcessNewAdInfo, which waits for the next
 * full second, takes the whole queue and reports it entry by entry. The flag is atomic because the
 * update reads it without the lock.
 */
#include "Modules/Ads/Core/BaseMarketingEventsSystem.h"

#include <algorithm>
#include <cmath>

#include "Engine/Loop/Loop.h"
#include "Modules/Ads/Core/AdTools.h"
#include "Modules/Ads/Core/AdsEvents.h"

namespace Velmora {

namespace {

// Revenues of 0.0100000 and 0.0100005 count as equal, 0.010 and 0.011 do not.
constexpr double RevenueTolerance = 0.000001;

// Loose on purpose: in effect only the revenues tell two impressions apart.
bool Match(const AnalyticsParams& waiting, const AnalyticsParams& external) {
  const auto isMissing = [&](const AnalyticsParam& param) {
    const AnalyticsValue* value = external.Find(param.key);
    return !value || *value != param.value;
  };
  return std::ranges::distance(waiting) == std::ranges::distance(external) ||
         std::ranges::any_of(waiting, isMissing);
}

}  // namespace

bool RevenueInfo::IsEqual(const RevenueInfo& external) const {
  return Match(adRevenuePaidParams, external.adRevenuePaidParams) &&
         Match(adImpressionParams, external.adImpressionParams) &&
         std::abs(revenue - external.revenue) < RevenueTolerance;
}

void BaseMarketingEventsSystem::Init() {
  _startTime = _services.loop.GameTime().Now();
  _watching = _services.loop.During(Engine::Phase::Update).Subscribe([this] {
    // The flag stays up while a batch waits for its second, so the idle check is what prevents a
    // second task for the same entries.
    if (_hasNewInfo && _work.IsIdle()) _work.Start(ProcessNewAdInfo());
  });
}

void BaseMarketingEventsSystem::AddNewPaidInfo(RevenueInfo info) {
  {
    const std::scoped_lock lock(_mutex);
    // A dropped duplicate needs no wake-up: the entry it equals is still queued and has already
    // raised the flag.
    if (std::ranges::any_of(_revenuePaidInfo,
                            [&](const RevenueInfo& waiting) { return waiting.IsEqual(info); }))
      return;
    _revenuePaidInfo.push_back(std::move(info));
    _hasNewInfo = true;
  }
  _services.loop.Wake();
}

Engine::Task<> BaseMarketingEventsSystem::ProcessNewAdInfo() {
  Engine::Clock& clock = _services.loop.GameTime();
  // Started at 10.0 and now at 12.3, it waits until 10 + floor(2.3) + 1 = 13. At exactly 12.0 it
  // also waits until 13, so the target always lies ahead.
  co_await clock.Until(_startTime + std::floor(clock.Now() - _startTime) + 1);
  std::vector<RevenueInfo> taken;
  {
    const std::scoped_lock lock(_mutex);
    // Swapping keeps the lock short, and the reports run without it. As the flag falls under the
    // same lock, an entry added later raises it again and goes into the next batch.
    taken.swap(_revenuePaidInfo);
    _hasNewInfo = false;
  }
  for (const RevenueInfo& info : taken) Report(info);
}

// The bus guards each of its destinations, and the provider each of its trackers.
void BaseMarketingEventsSystem::Report(const RevenueInfo& info) const {
  AdsEvents::ADRevenuePaid.Send(_services.analytics, info.adRevenuePaidParams);
  AdsEvents::ADImpression.Send(_services.analytics, info.adImpressionParams);
  AdsEvents::FbImpression.Send(_services.analytics, info.adImpressionFacebook);
  _services.trackers.Track(info.adImpressionTrackers);
  Guarded("The revenue report to AppsFlyer",
          [&] { _services.appsFlyer.LogAdRevenue(info.logRevenueAppsflyer, info.adParamRevenueAppsflyer); });
}

}  // namespace Velmora
