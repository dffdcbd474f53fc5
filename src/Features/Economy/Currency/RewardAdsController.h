#pragma once

#include <string>

#include "Engine/Async/TaskScope.h"
#include "Features/Common/Level/AnalyticsLevelType.h"
#include "Features/Common/Popups/NoInternetConnectionPopup.h"

namespace Tilvane {

class IAdsServiceFacade;
class UserDataProvider;

// The game's one entry to rewarded videos.
class RewardAdsController {
 public:
  RewardAdsController(UserDataProvider& user, IAdsServiceFacade& ads, NoInternetConnectionPopup& noInternet)
      : _user(user), _ads(ads), _noInternet(noInternet) {}

  // True when the player has earned the reward, which the caller then grants. When no video is ready, the
  // "no connection" popup opens and the answer is false at once. A video that fails is logged and answers
  // false.
  Engine::Task<bool> ShowRewardAd(std::string placement, AnalyticsLevelType levelType);

  // For a level, whose clocks stand still until that popup is closed.
  bool IsNoInternetPopupOpen() const { return !_popup.IsIdle(); }

 private:
  int LevelNumber(const std::string& placement, AnalyticsLevelType levelType) const;

  UserDataProvider& _user;
  IAdsServiceFacade& _ads;
  NoInternetConnectionPopup& _noInternet;
  Engine::TaskScope _popup;
};

}  // namespace Tilvane
