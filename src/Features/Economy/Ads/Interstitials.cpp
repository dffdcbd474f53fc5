#include "Features/Economy/Ads/Interstitials.h"

#include "Engine/Core/Console.h"
#include "Features/Common/Config/ConfigsProvider.h"
#include "Features/Common/Logging/Logger.h"

namespace Tilvane {

Engine::Task<> Interstitials::TryShow(AdsShowPayload ad, std::optional<int> level) {
  const int minimum = _configs.GetConfig().data.configs.applovinAds.adMinimumLevel.defaultValue;
  return ShowIf(level ? *level > minimum : _ads.HasPlayerEnoughProgressForAds(), std::move(ad));
}

Engine::Task<> Interstitials::ShowIf(bool isAllowed, AdsShowPayload ad) {
  Logger().Debug("Try show interstitial for placement {0} for level {1}", ad.placement, ad.levelOrder);
  if (!isAllowed) co_return;
  Logger().Debug("Start show interstitial for placement {0} for level {1}", ad.placement, ad.levelOrder);
  co_await Show(std::move(ad));
}

Engine::Task<> Interstitials::Show(AdsShowPayload ad) {
  try {
    co_await _ads.ShowInterstitialAsync(ad);
  } catch (...) {
    Engine::Console::WriteException("The interstitial \"" + ad.placement + "\" has failed",
                                    std::current_exception());
  }
}

}  // namespace Tilvane
