/*
 * Chooses between a rewarded video and an interstitial by readiness first and revenue second. The
 * video is the default; the interstitial wins only through swap, which also sends the event when
 * reporting is on.
 */
#include "Modules/Ads/Core/AdsElementsComparer.h"

#include "Modules/Ads/Core/AdElement.h"
#include "Modules/Ads/Core/AdTools.h"
#include "Modules/Ads/Core/AdsEvents.h"

namespace Velmora {

// NOLINTBEGIN(bugprone-return-const-ref-from-parameter): the elements live as long as the ad stack
const IAdsElement& AdsElementsComparer::GetActiveAds(const IAdsElement& rewarded,
                                                     const IAdsElement& interstitial) const {
  const auto swap = [&](const AdsEvent& event, const AnalyticsParams& params) -> const IAdsElement& {
    if (_config.showSelectAnalytics) event.Send(_analytics, params);
    return interstitial;
  };
  // Checked first, so the video is also returned when neither ad is ready.
  if (!interstitial.IsReady()) return rewarded;
  if (!rewarded.IsReady())
    return _config.selectActiveAds ? swap(AdsEvents::InterInsteadRewarded, {}) : rewarded;
  // IsComparable also guarantees that Info isn't null, which the dereferences below rely on.
  if (!_config.selectProfitable || !IsComparable(rewarded) || !IsComparable(interstitial)) return rewarded;

  const AdElementInfo &video = *rewarded.Info(), &inter = *interstitial.Info();
  // The interstitial must earn strictly more: 0.03 beats 0.02, but at 0.02 each the video stays.
  if (!(inter.revenue > video.revenue)) return rewarded;
  return swap(AdsEvents::InterWinRewarded, {{"inter_revenue", inter.revenue},
                                            {"rewarded_revenue", video.revenue},
                                            {"inter_network", inter.network},
                                            {"rewarded_network", video.network},
                                            {"currency", UsdCurrencyId}});
}
// NOLINTEND(bugprone-return-const-ref-from-parameter)

bool AdsElementsComparer::IsComparable(const IAdsElement& element) const {
  const AdElementInfo* info = element.Info();
  if (!info) return false;
  // With the exclusion active, an ad from an excluded network takes no part in the comparison. One
  // without a network name does, since there is nothing to match.
  return !_config.isExcludeNetworksLogicActive || info->network.empty() ||
         !IsExcludedNetwork(info->network, _config.excludedNetworks);
}

}  // namespace Velmora
