/*
 * Wraps the facade's two full-screen shows so that a false result is sent to analytics with a
 * reason. Show starts RunShow in the decorator's own task scope and waits on a completion that
 * both hold. RunShow calls the base facade, reports a refusal and then completes the waiter with a
 * result or an exception.
 */
#include "Features/Economy/Ads/AdsServiceFacadeAnalyticDecorator.h"

#include "Features/Common/Analytics/AnalyticsSenders.h"
#include "Features/Economy/NoAds/NoAdsPersistent.h"
#include "Modules/InternetReachability/InternetReachability.h"

namespace Tilvane {

namespace {

using enum Velmora::AdsStates;

// A state that is not listed here falls through to the readiness test at the end of GetFailReason.
constexpr std::pair<Velmora::AdsStates, const char*> ReasonsByState[] = {
    {InitializingSDK, "initializing"},
    {Initializing, "initializing"},
    {Loading, "loading"},
    {LoadingFloorHigh, "loading_floor-high"},
    {LoadingFloorMid, "loading_floor-mid"},
    {LoadingFloorNo, "loading_floor-no"},
    {LoadedSuccess, "loaded_success"},
    {LoadedFailed, "loaded_failed"},
};

}  // namespace

Engine::Task<bool> AdsServiceFacadeAnalyticDecorator::Show(AdType type, AdsShowPayload payload) {
  const Engine::Completion<bool> result;
  // The completion is the only link between the two tasks: RunShow must set or fail it on every
  // path, or the caller waits for ever.
  _shows.Start(RunShow(type, std::move(payload), result));
  co_return co_await result.Wait();
}

Engine::Task<> AdsServiceFacadeAnalyticDecorator::RunShow(AdType type, AdsShowPayload payload,
                                                          Engine::Completion<bool> result) {
  bool isSuccess = false;
  std::exception_ptr failure;
  try {
    // The qualified calls skip virtual dispatch; a plain call would come back to Show and recurse.
    // The payload is copied because ReportFailure still needs it.
    auto show = type == AdType::Rewarded ? AdsServiceFacade::ShowRewardedVideoAsync(payload)
                                         : AdsServiceFacade::ShowInterstitialAsync(payload);
    isSuccess = co_await std::move(show);
    if (!isSuccess) ReportFailure(type, payload);
  } catch (...) {
    // Kept so that the exception reaches the caller through the completion instead of ending in
    // the task scope.
    failure = std::current_exception();
  }
  failure ? result.Fail(failure) : result.Set(isSuccess);
}

void AdsServiceFacadeAnalyticDecorator::ReportFailure(AdType type, const AdsShowPayload& payload) const {
  _analytics.SendShowAdsFailed(
      {.adsFailedEventName = type == AdType::Rewarded ? "ad_rewarded_failed" : "ad_interstitial_failed",
       .placementName = payload.placement,
       .levelOrder = std::to_string(payload.levelOrder),
       .levelId = payload.levelId,
       .levelType = payload.levelType,
       .failReason = GetFailReason(type, payload)});
}

// The first reason that describes the player, which need not be the gate that has refused the show.
const char* AdsServiceFacadeAnalyticDecorator::GetFailReason(AdType type,
                                                             const AdsShowPayload& payload) const {
  const bool isInterstitial = type == AdType::Interstitial;
  if (isInterstitial && _services.noAds.IsActive()) return "ads_removed";
  if (isInterstitial && !HasPlayerEnoughProgressForGameplayInterstitial()) return "inter_start_level";
  if (!_network.IsReachable()) return "network_error";
  // An interstitial that got as far as the service has just restarted the cool-down, so with a
  // positive interval it also gets this reason.
  if (isInterstitial && !IsInterstitialTimerBurnedOut(payload.placement)) return "cooldown";
  for (const auto& [state, reason] : ReasonsByState) {
    if (state == (isInterstitial ? InterState() : RewardState())) return reason;
  }
  // Reached only when the state has no entry in the table.
  return (isInterstitial ? InterReady() : RewardedReady()) ? "loaded_success" : "no_fill";
}

}  // namespace Tilvane
