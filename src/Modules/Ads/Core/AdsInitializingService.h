#pragma once

#include "Modules/Ads/AdsService.h"
#include "Modules/Ads/Core/AnalyticsEventIdProvider.h"
#include "Modules/Ads/Core/BaseMarketingEventsSystem.h"

namespace Velmora {

// Starts the ads module.
struct AdsInitializingService {
  void Init(const AdsFloorLogicConfig& floors = {}) const {
    // First, or else an early failure would be numbered from 0 and overwrite the saved count.
    eventIds.Init();
    adsService.Init(floors);
    marketingEvents.Init();
  }

  IAdsService& adsService;
  BaseMarketingEventsSystem& marketingEvents;
  AnalyticsEventIdProvider& eventIds;
};

}  // namespace Velmora
