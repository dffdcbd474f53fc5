/*
 * Decides whether an ad break may interrupt play, and passes interstitial requests on with the
 * current level's data attached.
 */
#include "Features/Modes/Trivia/State/TriviaAds.h"

#include "Features/Common/Analytics/AnalyticsConstants.h"

namespace Tilvane::Trivia {

bool TriviaAds::IsAdBreakDue() const {
  // All three must hold: the facade allows ads on this screen, the setting is on, and no-ads isn't
  // active.
  return facade.IsInLevelAdsAvailable(OnTriviaScreen) && Settings().gameplayAdBreakEnabled.defaultValue &&
         !noAds.IsActive();
}

Engine::Task<> TriviaAds::ShowTriviaInterstitialAd(std::string placement) const {
  // TryShow also gets the total progress, for the minimum level; the gameplay variant below passes
  // none.
  return interstitials.TryShow(AdAt(std::move(placement)), progress.TotalLevelProgress());
}

Engine::Task<> TriviaAds::ShowTriviaGameplayInterstitialAd(std::string placement) const {
  return interstitials.Show(AdAt(std::move(placement)));
}

AdsShowPayload TriviaAds::AdAt(std::string placement) const {
  return {.placement = std::move(placement),
          .levelId = std::to_string(progress.CurrentLevelIndex()),
          .levelType = AnalyticsConstants::TriviaKey,
          .levelOrder = progress.CurrentLevelNumber()};
}

}  // namespace Tilvane::Trivia
