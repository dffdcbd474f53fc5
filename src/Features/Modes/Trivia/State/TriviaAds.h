#pragma once

#include <string>

#include "Features/Common/Config/ConfigsProvider.h"
#include "Features/Economy/Ads/Interstitials.h"
#include "Features/Economy/NoAds/NoAdsPersistent.h"
#include "Features/Modes/Trivia/Progress/TriviaProgressDataProvider.h"

namespace Tilvane::Trivia {

// When the trivia mode asks for interstitials. The facade adds its own gates and cool-downs.
struct TriviaAds {
  static constexpr const char* OnTriviaScreen = "OnTriviaScreen";

  IAdsServiceFacade& facade;
  Interstitials& interstitials;
  const INoAdsPersistentReadonly& noAds;
  const IConfigsProvider& configs;
  const TriviaProgressDataProvider& progress;

  bool IsAdBreakDue() const;

  // For leaving a level: only above the minimum level for ads.
  Engine::Task<> ShowTriviaInterstitialAd(std::string placement) const;

  Engine::Task<> ShowTriviaGameplayInterstitialAd(std::string placement) const;

 private:
  AdsShowPayload AdAt(std::string placement) const;
  const Config::ApplovinData& Settings() const { return configs.GetConfig().data.configs.applovinAds; }
};

}  // namespace Tilvane::Trivia
