#pragma once

#include <string>

#include "Engine/Async/TaskScope.h"
#include "Engine/Core/Holds.h"
#include "Engine/Loop/Loop.h"
#include "Features/Common/Navigation/ChangeRootStateNotifier.h"
#include "Modules/Clock/DateTime.h"

namespace Tilvane {

class DailyChallengeLevelsContainer;
class DailyChallengeManager;
class IContentAvailabilityService;
class Interstitials;
class LevelAnalyticsTracker;
class RewardAdsController;
class UserDataProvider;

// Starts the next stage of a day: after a video if the day was missed, otherwise after an interstitial.
class DailyChallengeLauncher {
 public:
  struct Services {
    IContentAvailabilityService& availability;
    DailyChallengeManager& daily;
    DailyChallengeLevelsContainer& levels;
    UserDataProvider& user;
    RewardAdsController& videos;
    Interstitials& interstitials;
    LevelAnalyticsTracker& tracker;
    ChangeRootStateNotifier& notifier;
    Engine::Loop& loop;
  };

  explicit DailyChallengeLauncher(Services& services) : _services(services) {}

  // True when the level has been requested; false while another start runs, when the player doesn't wait for
  // missing content, and for a failure, which is logged. The caller owns the task, so the start ends with its
  // screen. An ad plays on then, and a video still unlocks its day.
  Engine::Task<bool> TryPlayDay(Velmora::DateTime date, std::string placement, bool isMissedDay,
                                bool isRestart);

 private:
  Engine::Task<bool> TryPlayDayRoutine(Velmora::DateTime date, std::string placement, bool isMissedDay,
                                       bool isRestart);
  Engine::Task<> UnlockByVideo(Velmora::DateTime date);
  Engine::Task<> ShowInterstitial();
  CoreStatePayload CreatePayload(const Velmora::DateTime& date, const std::string& placement,
                                 bool isRestart) const;

  Services& _services;
  Engine::Holds _starts;
  Engine::TaskScope _ad;
};

}  // namespace Tilvane
