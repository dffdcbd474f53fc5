/*
 * Answers a rewarded request by opening the countdown screen as a popup, or at once when videos
 * are skipped.
 */
#include "Features/Economy/Ads/TestVideoAds.h"

#include "Features/Common/Popups/PopupService.h"
#include "Features/Economy/Ads/TestVideoScreen.h"

namespace Tilvane {

Engine::Task<bool> TestVideoAds::ShowRewardedVideoAsync(AdsShowPayload) {
  if (_skipsVideos) co_return true;
  const auto isEarned = co_await _popups.Show<TestVideoScreen>(
      {.address = "TestVideoScreen", .location = ScreenLocation::LoadingContainer, .sound = std::nullopt});
  // A popup that closes without a result counts as not earned.
  co_return isEarned.value_or(false);
}

}  // namespace Tilvane
