/*
 * Registers the services, views and start-up step of the daily puzzles with the container. The
 * start-up step is given the manager and has it unlock the pictures that are still owed.
 */
#include "Features/Modes/DailyScreens/DailyChallengesInstaller.h"

#include "Features/Common/ContentAvailability/ContentAvailabilityService.h"
#include "Features/Common/Logging/Logger.h"
#include "Features/Common/Screens/View.h"
#include "Features/Common/User/UserDataProvider.h"
#include "Features/Economy/Ads/Interstitials.h"
#include "Features/Economy/Currency/RewardAdsController.h"
#include "Features/Meta/Gallery/GalleryIconLoader.h"
#include "Features/Modes/Daily/DailyChallengeLauncher.h"
#include "Features/Modes/Daily/DailyChallengeLevelsContainer.h"
#include "Features/Modes/Daily/DailyChallengeManager.h"
#include "Features/Modes/DailyScreens/DailyChallengeCalendar.h"
#include "Features/Modes/DailyScreens/DailyChallengesScreen.h"
#include "Features/Modes/DailyScreens/DailyRestartDialogs.h"
#include "Features/Modes/LevelAnalytics/LevelAnalyticsTracker.h"
#include "Modules/Di/InstanceContainer.h"
#include "Modules/StartUp/BootstrapInitialize.h"

namespace Tilvane {

namespace {

class DailyBootstrapInitializer : public Velmora::IBootstrapInitialize {
 public:
  explicit DailyBootstrapInitializer(DailyChallengeManager& daily) : _daily(daily) {}

  Engine::Task<> Initialize() override {
    // A failure over old rewards is logged and goes no further, so it doesn't fail the start-up
    // step. Exceptions not derived from std::exception still pass through.
    try {
      _daily.TryAcquireOldRewards();
    } catch (const std::exception& error) {
      Logger().Error("DailyBootstrapInitializer caught error while trying to restore old rewards, e:{0}",
                     error.what());
    }
    // Nothing above awaits, so this line is what makes the function a coroutine.
    co_return;
  }

 private:
  DailyChallengeManager& _daily;
};

}  // namespace

void DailyChallengesInstaller::InternalInstall(Velmora::ContainerBuilder& builder) {
  builder.Single<DailyChallengeManager>();
  // DailyGameState reads the selected level from this container and restarts through the launcher,
  // so both have to be the instances that were used to start the day.
  builder.Single<DailyChallengeLevelsContainer>();
  builder.Single<DailyChallengeLauncher>();
  // The class is local to this file, so others can reach it only through the interface.
  builder.Single<DailyBootstrapInitializer>().As<Velmora::IBootstrapInitialize>();
  // DailyChallengesState attaches its screen here once the screen is filled in, and withdraws it
  // on exit.
  builder.Single<Velmora::InstanceContainer<DailyChallengesScreen>>()
      .As<Velmora::IInstanceContainer<DailyChallengesScreen>>();

  // CalendarCarouselPage is not among the views, because the calendar adds it to each page object
  // itself, with its arguments.
  BindView<DailyChallengesScreen>(builder);
  BindView<DailyChallengeCalendar>(builder);
  BindView<CalendarDayPresenter>(builder);
  BindView<DailyChallengeRestartDialog>(builder);
  BindView<DailyChallengeCalendarRestartDialog>(builder);
}

}  // namespace Tilvane
