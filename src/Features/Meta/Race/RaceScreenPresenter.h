#pragma once

#include <memory>

#include "Features/Economy/Currency/CurrencyService.h"
#include "Features/Meta/Race/RaceService.h"
#include "Features/Meta/Race/RaceTutorialInfoPresenter.h"

namespace Tilvane {

// Runs the race screen: the tutorial the first time, and the end of a finished race with its prize. The coin
// counter is hidden meanwhile, except over the prize.
class RaceScreenPresenter {
 public:
  RaceScreenPresenter(std::unique_ptr<IScreenService> screens,
                      std::unique_ptr<RaceTutorialInfoPresenter> tutorial, RaceServiceProxy& race,
                      RaceAnalyticsTracker& tracker, CurrencyService& coins, ISfxPlayer& sounds,
                      Engine::Loop& loop)
      : _screens(std::move(screens)),
        _tutorial(std::move(tutorial)),
        _race(race),
        _tracker(tracker),
        _coins(coins),
        _sounds(sounds),
        _loop(loop) {}

  // Ends when the screen has closed or has failed, which is logged, and at once when no race has started.
  // However the task ends, the screens are unloaded and the coin counter is released.
  Engine::Task<> OpenRacePopupAsync(RaceFlowContext context);

 private:
  struct Run;

  Engine::Task<> RunScreen(Run& run);
  void ListenToButtons(Run& run);
  Engine::Task<> ShowRaceScreenAsync(Run& run);
  Engine::Task<> OpenInfo(Run& run, bool isAutoOpen);
  Engine::Task<> RunRaceTutorialFlowAsync(Run& run);
  Engine::Task<> RunRaceFinishFlowAsync(Run& run);
  Engine::Task<> ShowPrize(Run& run, int position);

  std::unique_ptr<IScreenService> _screens;
  std::unique_ptr<RaceTutorialInfoPresenter> _tutorial;
  RaceServiceProxy& _race;
  RaceAnalyticsTracker& _tracker;
  CurrencyService& _coins;
  ISfxPlayer& _sounds;
  Engine::Loop& _loop;
};

}  // namespace Tilvane
