/*
 * Pairs each ads event's name with the analytics destinations it goes to, so that callers only
 * choose a constant and pass the parameters to Send.
 */
#pragma once

#include "Modules/Analytics/AnalyticsService.h"

namespace Velmora {

// An analytics event of the ads module, and where it goes.
struct AdsEvent {
  void Send(IAnalyticsService& analytics, const AnalyticsParams& params) const {
    analytics.SendEvent(name, params, mask);
  }

  // The constants below are initialized by position, so the name must stay before the mask.
  const char* name;
  AnalyticsType mask;
};

namespace AdsEvents {
using enum AnalyticsType;

// The mask combines destinations with |; this event goes to both.
inline constexpr AdsEvent InterNeeded{"inter_needed", Firebase | InHouse};
inline constexpr AdsEvent RewardedNeeded{"rewarded_needed", Firebase | InHouse};
inline constexpr AdsEvent InterInsteadRewarded{"inter_instead_rewarded", Firebase | InHouse};
inline constexpr AdsEvent InterWinRewarded{"inter_win_rewarded", Firebase | InHouse};
inline constexpr AdsEvent ADRevenuePaid{"ad_revenue_paid", Firebase};
inline constexpr AdsEvent ADImpression{"ad_impression", Firebase};
// Facebook gets its impression under a name of its own, apart from the Firebase one above.
inline constexpr AdsEvent FbImpression{"AdImpression", Facebook};
inline constexpr AdsEvent ADCumulativeRoasValue{"ad_cumulative_roas_value", Firebase | Appsflyer};
// The text is what gets sent, whatever the constant is called.
inline constexpr AdsEvent ADECPMValue{"ad_first_ecpm", InHouse};
// Failures are reported in-house only, with separate names for interstitial and rewarded ads.
inline constexpr AdsEvent ADIntLoadFailed{"ad_interstitial_load_failed", InHouse};
inline constexpr AdsEvent ADRWLoadFailed{"ad_rewarded_load_failed", InHouse};
inline constexpr AdsEvent ADIntDisplayFailed{"ad_interstitial_display_failed", InHouse};
inline constexpr AdsEvent ADRWDisplayFailed{"ad_rewarded_display_failed", InHouse};
}  // namespace AdsEvents

}  // namespace Velmora
