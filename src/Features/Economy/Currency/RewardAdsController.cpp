/*
 * Shows a rewarded video and turns the outcome into true or false. When none is ready it opens the
 * popup and answers at once; otherwise it describes the level to the ads service and waits for its
 * answer. It grants nothing itself.
 */
#include "Features/Economy/Currency/RewardAdsController.h"

#include "Engine/Core/Console.h"
#include "Engine/Core/EnumName.h"
#include "Features/Common/User/UserDataProvider.h"
#include "Features/Economy/Ads/IAdsServiceFacade.h"

namespace Tilvane {

Engine::Task<bool> RewardAdsController::ShowRewardAd(std::string placement, AnalyticsLevelType levelType) {
  if (!_ads.RewardedReady()) {
    // The popup isn't awaited, and a request made while it is open doesn't start it again.
    if (_popup.IsIdle()) _popup.Start(_noInternet.Show());
    co_return false;
  }
  const AdsShowPayload payload{.placement = placement,
                               .levelId = _user.LevelData()->levelUniqId,
                               .levelType = Engine::NameOf(levelType),
                               .levelOrder = LevelNumber(placement, levelType)};
  try {
    co_return co_await _ads.ShowRewardedVideoAsync(payload);
  } catch (...) {
    Engine::Console::WriteException("The rewarded video has failed", std::current_exception());
  }
  co_return false;
}

int RewardAdsController::LevelNumber(const std::string& placement, AnalyticsLevelType levelType) const {
  const Record::UserData& user = _user.UserData();
  // Both words are needed, since "daily" doesn't contain "day". The number is that of the next
  // daily level: 3 completed dates give 4.
  if (placement.contains("daily") || placement.contains("day")) {
    return static_cast<int>(user.dailyData.completedDates.size()) + 1;
  }
  // Picture levels have a count of their own.
  return levelType == AnalyticsLevelType::picture_mode ? user.pictureLevelsData.levelId : _user.LevelNum();
}

}  // namespace Tilvane
