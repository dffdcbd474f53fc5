/*
 * Takes a chosen day from the calendar to a request for the core game. TryPlayDay admits one start
 * at a time and turns exceptions into a logged false, while its routine waits for content, loads
 * the day's levels, runs the ad and sends the request. The ad runs in a scope of its own, and the
 * routine only polls for its end. Levels have to be loaded before CreatePayload, which reads the
 * selected stage.
 */
#include "Features/Modes/Daily/DailyChallengeLauncher.h"

#include "Features/Common/Analytics/AnalyticsConstants.h"
#include "Features/Common/ContentAvailability/ContentAvailabilityService.h"
#include "Features/Common/Logging/Logger.h"
#include "Features/Economy/Ads/Interstitials.h"
#include "Features/Economy/Currency/RewardAdsController.h"
#include "Features/Modes/Daily/DailyChallengeLevelsContainer.h"
#include "Features/Modes/Daily/DailyChallengeManager.h"
#include "Features/Modes/LevelAnalytics/LevelAnalyticsTracker.h"
#include "Modules/Clock/DateTimeExtensions.h"

namespace Tilvane {

using Engine::Task;
using Velmora::DateTime;

Task<bool> DailyChallengeLauncher::TryPlayDay(DateTime date, std::string placement, bool isMissedDay,
                                              bool isRestart) {
  // The second test is needed because an ad can outlive the start that launched it; the hold is
  // gone by then, but the ad still isn't idle.
  if (_starts.IsAny() || !_ad.IsIdle()) co_return false;
  const auto busy = _starts.Take();
  try {
    // The routine is awaited inside the try block so that its exceptions reach the handler below.
    // Returning its task unawaited would let them pass by.
    co_return co_await TryPlayDayRoutine(date, std::move(placement), isMissedDay, isRestart);
  } catch (...) {
    Logger().Error(std::current_exception(), "The daily level of {0} can't be started", ToDailyString(date));
  }
  co_return false;
}

Task<bool> DailyChallengeLauncher::TryPlayDayRoutine(DateTime date, std::string placement, bool isMissedDay,
                                                     bool isRestart) {
  if (!co_await _services.availability.WaitUntilLevelIsAvailableWithPopup({LevelType::Daily}))
    co_return false;
  // Loading comes before the ad, so a date without levels costs the player no video or
  // interstitial.
  if (!_services.levels.TryLoadLevel(date)) {
    Logger().Error("Failed to load daily level for date: {0}", ToText(date, "yyyy-MM-dd"));
    co_return false;
  }
  _ad.Start(isMissedDay ? UnlockByVideo(date) : ShowInterstitial());
  // A transition that began meanwhile destroys the caller, which cancels this wait.
  co_await _services.loop.Until([this] { return _ad.IsIdle() && !_services.notifier.IsChangingState(); });
  const std::string key = ToDailyString(date);
  // The ad task returns no result, so the saved list tells whether the video earned the day. A
  // video that gave no reward adds nothing, and the start ends here unless the day was already
  // unlocked.
  if (isMissedDay && std::ranges::count(_services.daily.Persistent().adsUnlockedDays, key) == 0)
    co_return false;

  const CoreStatePayload payload = CreatePayload(date, placement, isRestart);
  _services.user.SelectDailyLevelData(key);
  _services.notifier.RequestCoreGame(payload);
  co_return true;
}

Task<> DailyChallengeLauncher::UnlockByVideo(DateTime date) {
  if (co_await _services.videos.ShowRewardAd(AdsAnalyticPlacements::DailyDayUnlock,
                                             AnalyticsLevelType::daily)) {
    _services.daily.MarkDateAsAdsUnlocked(date);
  }
}

Task<> DailyChallengeLauncher::ShowInterstitial() {
  // The order counts from 1: with 4 days completed, the ad is reported for level 5.
  return _services.interstitials.TryShow({.placement = "daily_calendar",
                                          .levelId = _services.user.LevelData()->levelUniqId,
                                          .levelType = AnalyticsConstants::AnalyticLevelTypeDailyKey,
                                          .levelOrder = _services.daily.CalcTotalCompletedLevels() + 1});
}

CoreStatePayload DailyChallengeLauncher::CreatePayload(const DateTime& date, const std::string& placement,
                                                       bool isRestart) const {
  const Record::DailyDayData* day = _services.daily.Rules().GetProgressByDate(date);
  // The clamp keeps the index valid for SelectedStage, which throws outside the array. With three
  // stages, a stored stage of 3 becomes 2, and a day without a record starts at 0.
  const int stage = day ? std::clamp(day->stage, 0, Record::DailyDayData::TotalStagesNum - 1) : 0;
  // A record whose level data has no tiles doesn't count as a saved board. A restart is still
  // reported as Continue then, although hasLevelProgress is false.
  const bool hasSavedBoard = day && day->levelData && !day->levelData->tileData.empty();
  const CoreStatePayload payload{.levelNumber = _services.daily.CalcTotalCompletedLevels(),
                                 .levelType = LevelType::Daily,
                                 .hasLevelProgress = hasSavedBoard,
                                 .analyticLevelStatus = isRestart || hasSavedBoard
                                                            ? AnalyticLevelStatus::Continue
                                                            : AnalyticLevelStatus::New,
                                 .stage = stage,
                                 .dailyDate = ToDailyString(date),
                                 .isTextLevel = _services.levels.SelectedStage(stage).textLevel};
  return _services.tracker.WithStartEvent(payload, placement);
}

}  // namespace Tilvane
