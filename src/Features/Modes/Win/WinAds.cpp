/*
 * Fills in the details of the win screen's interstitials and runs the video that doubles the last
 * win. Both ways to show an interstitial build their payload in AdAt; one gives a task to wait
 * for, the other returns at once. The video runs in its own task scope, which also serves as the
 * guard against starting a second one.
 */
#include "Features/Modes/Win/WinAds.h"

#include "Features/Common/Analytics/AnalyticsConstants.h"
#include "Features/Common/Analytics/AnalyticsWords.h"
#include "Features/Common/User/UserDataProvider.h"
#include "Features/Economy/Currency/RewardAdsController.h"
#include "Features/Modes/WinCount/WinCounter.h"

namespace Tilvane {

// Reports the level that the user's data holds now, while StartInterstitial takes the id from its
// caller.
Engine::Task<> WinAds::TryShowInterstitial(std::string placement, const CoreStatePayload& wonLevel) {
  return _interstitials.TryShow(AdAt(std::move(placement), wonLevel, _user.LevelData()->levelUniqId),
                                _user.LevelNum());
}

void WinAds::StartInterstitial(std::string placement, const CoreStatePayload& wonLevel,
                               std::string nextLevelId) {
  _interstitials.TryStart(AdAt(std::move(placement), wonLevel, std::move(nextLevelId)), _user.LevelNum());
}

AdsShowPayload WinAds::AdAt(std::string placement, const CoreStatePayload& wonLevel,
                            std::string levelId) const {
  // Has to be worked out before the return, which moves the placement away.
  const int level = GetAnalyticsLevel(placement, wonLevel);
  return {.placement = std::move(placement),
          .levelId = std::move(levelId),
          .levelType = ToAnalyticsWord(wonLevel.levelType),
          .levelOrder = level};
}

// The placement's text decides which count is reported. "events_before_win" contains "events", so
// it gives the number of the won level; a daily placement with four completed dates gives 5.
int WinAds::GetAnalyticsLevel(const std::string& placement, const CoreStatePayload& wonLevel) const {
  if (placement.contains("events")) return wonLevel.levelNumber;
  if (placement.contains("daily")) {
    return static_cast<int>(_user.UserData().dailyData.completedDates.size()) + 1;
  }
  return _user.GetLevelNumberByType(wonLevel.levelType);
}

bool WinAds::IsVideoRunning() const { return !_video.IsIdle() || _videos.IsNoInternetPopupOpen(); }

void WinAds::TryShowStarsReward(LevelType levelType) {
  if (!IsVideoRunning() && !_counter.LastWin().isDoubled) _video.Start(ShowStarsReward(levelType));
}

Engine::Task<> WinAds::ShowStarsReward(LevelType levelType) {
  const char* placement = AdsAnalyticPlacements::LeagueWinScreenStarsRewarded;
  // Without a reward nothing is doubled, so the player can try again.
  if (!co_await _videos.ShowRewardAd(placement, ToAnalytics(levelType))) co_return;
  _counter.DoubleLastWin();
  WinDoubled();
}

}  // namespace Tilvane
