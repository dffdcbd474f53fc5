/*
 * Tests the player's level against the minimum for ads, then asks the facade for the interstitial
 * and waits for it. The facade applies its own gates after that, so passing here does not promise
 * an ad.
 */
#include "Features/Economy/Ads/Interstitials.h"

#include "Engine/Core/Console.h"
#include "Features/Common/Config/ConfigsProvider.h"
#include "Features/Common/Logging/Logger.h"

namespace Tilvane {

Engine::Task<> Interstitials::TryShow(AdsShowPayload ad, std::optional<int> level) {
  Logger().Debug("Try show interstitial for placement {0} for level {1}", ad.placement, ad.levelOrder);
  const int minimum = _configs.GetConfig().data.configs.applovinAds.adMinimumLevel.defaultValue;
  // The optional is tested and not its value, so a given level of 0 is still compared.
  const bool isPastMinimum = level ? *level > minimum : _ads.HasPlayerEnoughProgressForAds();
  if (!isPastMinimum) co_return;
  Logger().Debug("Start show interstitial for placement {0} for level {1}", ad.placement, ad.levelOrder);
  co_await Show(std::move(ad));
}

Engine::Task<> Interstitials::Show(AdsShowPayload ad) {
  try {
    // The ad is copied, because the handler below still reads its placement.
    co_await _ads.ShowInterstitialAsync(ad);
  } catch (...) {
    Engine::Console::WriteException("The interstitial \"" + ad.placement + "\" has failed",
                                    std::current_exception());
  }
}

}  // namespace Tilvane
