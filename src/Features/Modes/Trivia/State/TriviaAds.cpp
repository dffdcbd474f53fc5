#include "Features/Modes/Trivia/State/TriviaAds.h"

#include "Engine/Core/Console.h"
#include "Features/Common/Analytics/AnalyticsConstants.h"

namespace Tilvane::Trivia {

bool TriviaAds::IsAdBreakDue() const {
  return facade.IsInLevelAdsAvailable(OnTriviaScreen) && Settings().gameplayAdBreakEnabled.defaultValue &&
         !noAds.IsActive();
}

Engine::Task<> TriviaAds::ShowTriviaInterstitialAd(std::string placement) const {
  if (progress.TotalLevelProgress() <= Settings().adMinimumLevel.defaultValue) co_return;
  co_await ShowTriviaGameplayInterstitialAd(std::move(placement));
}

Engine::Task<> TriviaAds::ShowTriviaGameplayInterstitialAd(std::string placement) const {
  try {
    co_await facade.ShowInterstitialAsync({.placement = placement,
                                           .levelId = std::to_string(progress.CurrentLevelIndex()),
                                           .levelType = AnalyticsConstants::TriviaKey,
                                           .levelOrder = progress.CurrentLevelNumber()});
  } catch (...) {
    Engine::Console::WriteException("The interstitial \"" + placement + "\" has failed",
                                    std::current_exception());
  }
}

}  // namespace Tilvane::Trivia
