#pragma once

#include <string>

#include "Engine/Async/TaskScope.h"
#include "Features/Common/User/UserDataProvider.h"
#include "Features/Economy/Ads/AdsServiceFacade.h"

namespace Tilvane {

// Requests the interstitials of the level states. The facade applies its own gates and cool-downs.
class LevelInterstitials {
 public:
  LevelInterstitials(IAdsServiceFacade& ads, UserDataProvider& user, const IConfigsProvider& configs)
      : _ads(ads), _user(user), _configs(configs) {}

  // An ad that fails is logged, and the game goes on.
  Engine::Task<> Show(std::string placement, LevelType levelType);

  // For leaving a level: only above the minimum level for ads.
  Engine::Task<> TryShowInterstitial(std::string placement, LevelType levelType);

  // The same without waiting. The ad outlives the level.
  void StartInterstitial(std::string placement, LevelType levelType) {
    _work.Start(TryShowInterstitial(std::move(placement), levelType));
  }

 private:
  IAdsServiceFacade& _ads;
  UserDataProvider& _user;
  const IConfigsProvider& _configs;
  Engine::TaskScope _work;
};

}  // namespace Tilvane
