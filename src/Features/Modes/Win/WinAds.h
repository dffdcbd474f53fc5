#pragma once

#include <string>

#include "Engine/Async/TaskScope.h"
#include "Engine/Core/Signal.h"
#include "Features/Common/Navigation/StatePayloads.h"
#include "Features/Economy/Ads/Interstitials.h"

namespace Tilvane {

class RewardAdsController;
class UserDataProvider;
class WinCounter;

// The advertisements of the win screen. They outlive it: an interstitial plays while the next state enters,
// and a video that was watched pays even if the screen has gone meanwhile.
class WinAds {
 public:
  WinAds(Interstitials& interstitials, RewardAdsController& videos, WinCounter& counter,
         UserDataProvider& user)
      : _interstitials(interstitials), _videos(videos), _counter(counter), _user(user) {}

  Engine::Task<> TryShowInterstitial(std::string placement, const CoreStatePayload& wonLevel);
  void StartInterstitial(std::string placement, const CoreStatePayload& wonLevel, std::string nextLevelId);

  // The video that doubles the last win. Refused while it runs, and once it has paid.
  void TryShowStarsReward(LevelType levelType);
  bool IsVideoRunning() const;  // or the popup that says that there is none
  Engine::Signal<> WinDoubled;

 private:
  Engine::Task<> ShowStarsReward(LevelType levelType);
  AdsShowPayload AdAt(std::string placement, const CoreStatePayload& wonLevel, std::string levelId) const;
  int GetAnalyticsLevel(const std::string& placement, const CoreStatePayload& wonLevel) const;

  Interstitials& _interstitials;
  RewardAdsController& _videos;
  WinCounter& _counter;
  UserDataProvider& _user;
  Engine::TaskScope _video;
};

}  // namespace Tilvane
