/*
 * Replaces the ads service in the container with an object that the test owns. A show call records
 * its payload and returns a result taken from the public fields, without waiting for anything.
 */
#pragma once

#include <vector>

#include "Engine/Container/Container.h"
#include "Support/AdsServiceFacadeNull.h"

namespace Tilvane {

// Ads that end at once, as the test says, and remember what was requested.
//   ScriptedAds ads;
//   Player player({.install = ads.Installer()});
class ScriptedAds : public AdsServiceFacadeNull {
 public:
  enum class Video { Earned, ClosedEarly, NoneAvailable };

  // The builder gets a reference to this object, so it has to outlive the player that is built
  // with it.
  auto Installer() {
    return [this](Engine::ContainerBuilder& builder) { builder.Replace<IAdsServiceFacade>(*this); };
  }

  // ClosedEarly still counts as ready: the video can be requested, but ShowRewardedVideoAsync then
  // returns false, so no reward is earned.
  bool RewardedReady() const override { return video != Video::NoneAvailable; }
  Engine::Task<bool> ShowRewardedVideoAsync(AdsShowPayload payload) override {
    videos.push_back(std::move(payload));
    co_return video == Video::Earned;
  }
  Engine::Task<bool> ShowInterstitialAsync(AdsShowPayload payload) override {
    interstitials.push_back(std::move(payload));
    co_return allowsInterstitials;
  }
  bool HasPlayerEnoughProgressForAds() const override { return allowsInterstitials; }
  bool IsInLevelAdsAvailable(std::string_view) const override { return allowsInterstitials; }
  void ShowBanner() override { isBannerShown = true; }
  void HideBanner() override { isBannerShown = false; }

  Video video = Video::Earned;
  bool allowsInterstitials = false;

  std::vector<AdsShowPayload> videos, interstitials;
  bool isBannerShown = false;
};

}  // namespace Tilvane
