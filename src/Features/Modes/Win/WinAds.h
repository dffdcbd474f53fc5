#pragma once

#include <string>

#include "Engine/Async/TaskScope.h"
#include "Engine/Core/Signal.h"
#include "Features/Common/Navigation/StatePayloads.h"

namespace Tilvane {

class IAdsServiceFacade;
class IConfigsProvider;
class RewardAdsController;
class UserDataProvider;
class WinCounter;

// The advertisements of the win screen. They outlive it: an interstitial plays while the next state enters,
// and a video that was watched pays even if the screen has gone meanwhile.
class WinAds {
 public:
  WinAds(IAdsServiceFacade& ads, RewardAdsController& videos, WinCounter& counter, UserDataProvider& user,
         const IConfigsProvider& configs)
      : _ads(ads), _videos(videos), _counter(counter), _user(user), _configs(configs) {}

  // Nothing is shown until the player is past the configured level.
  Engine::Task<> TryShowInterstitial(std::string placement, CoreStatePayload wonLevel);
  void StartInterstitial(std::string placement, const CoreStatePayload& wonLevel) {
    _interstitials.Start(TryShowInterstitial(std::move(placement), wonLevel));
  }

  // The video that doubles the last win. Refused while it runs, and once it has paid.
  void TryShowStarsReward(LevelType levelType);
  bool IsVideoRunning() const { return !_video.IsIdle(); }
  Engine::Signal<> WinDoubled;

 private:
  Engine::Task<> ShowStarsReward(LevelType levelType);
  int GetAnalyticsLevel(const std::string& placement, const CoreStatePayload& wonLevel) const;

  IAdsServiceFacade& _ads;
  RewardAdsController& _videos;
  WinCounter& _counter;
  UserDataProvider& _user;
  const IConfigsProvider& _configs;
  Engine::TaskScope _interstitials, _video;
};

}  // namespace Tilvane
