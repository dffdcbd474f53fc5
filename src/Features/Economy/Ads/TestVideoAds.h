#pragma once

#include "Features/Economy/Ads/AdsServiceFacade.h"

namespace Tilvane {

class PopupService;

// Stands in for the ad stack: a rewarded video is a plain screen with a countdown. It has no interstitials
// and no banner.
class TestVideoAds : public AdsServiceFacadeNull {
 public:
  explicit TestVideoAds(PopupService& popups) : _popups(popups) {}

  bool RewardedReady() const override { return true; }
  Engine::Task<bool> ShowRewardedVideoAsync(AdsShowPayload payload) override;
  void SetRewardedDisabledByCheats(bool isDisabled) override { _skipsVideos = isDisabled; }

 private:
  PopupService& _popups;
  bool _skipsVideos = false;
};

}  // namespace Tilvane
