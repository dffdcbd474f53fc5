#include "Features/Modes/Win/WinAds.h"

#include "Engine/Core/EnumName.h"
#include "Features/Common/Analytics/AnalyticsConstants.h"
#include "Features/Common/Analytics/AnalyticsWords.h"
#include "Features/Common/User/UserDataProvider.h"
#include "Features/Economy/Ads/AdsServiceFacade.h"
#include "Features/Economy/Currency/RewardAdsController.h"
#include "Features/Modes/WinCount/WinCounter.h"
#include "Modules/Logging/LogManager.h"

namespace Tilvane {

Engine::Task<> WinAds::TryShowInterstitial(std::string placement, CoreStatePayload wonLevel) {
  Velmora::ILogger& logger = Velmora::LogWrapperManager::GetLogger();
  const int level = GetAnalyticsLevel(placement, wonLevel);
  logger.Debug("Try show interstitial for placement {0} for level {1}", placement, level);
  if (_user.LevelNum() <= _configs.GetConfig().data.configs.applovinAds.adMinimumLevel.defaultValue)
    co_return;
  logger.Debug("Start show interstitial for placement {0} for level {1}", placement, level);
  co_await _ads.ShowInterstitialAsync({.placement = placement,
                                       .levelId = _user.LevelData()->levelUniqId,
                                       .levelType = Engine::NameOf(ToAnalytics(wonLevel.levelType)),
                                       .levelOrder = level});
}

int WinAds::GetAnalyticsLevel(const std::string& placement, const CoreStatePayload& wonLevel) const {
  if (placement.contains("events")) return wonLevel.levelNumber;
  if (placement.contains("daily")) {
    return static_cast<int>(_user.UserData().dailyData.completedDates.size()) + 1;
  }
  return _user.GetLevelNumberByType(wonLevel.levelType);
}

void WinAds::TryShowStarsReward(LevelType levelType) {
  if (!IsVideoRunning() && !_counter.LastWin().isDoubled) _video.Start(ShowStarsReward(levelType));
}

Engine::Task<> WinAds::ShowStarsReward(LevelType levelType) {
  const char* placement = AdsAnalyticPlacements::LeagueWinScreenStarsRewarded;
  if (!co_await _videos.ShowRewardAd(placement, ToAnalytics(levelType))) co_return;
  _counter.DoubleLastWin();
  WinDoubled();
}

}  // namespace Tilvane
