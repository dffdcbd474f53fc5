#pragma once

#include <memory>

#include "Features/Common/Audio/SfxPlayer.h"
#include "Features/Common/Haptics/HapticsService.h"
#include "Features/Common/Screens/ScreenService.h"
#include "Features/Meta/Race/RaceAnalyticsTracker.h"

namespace Tilvane {

// Runs the two pages that explain the race: by themselves the first time, and behind the info button.
class RaceTutorialInfoPresenter {
 public:
  RaceTutorialInfoPresenter(std::unique_ptr<IScreenService> screens, RaceAnalyticsTracker& tracker,
                            ISfxPlayer& sounds, IHapticsService& haptics, Engine::Loop& loop)
      : _screens(std::move(screens)), _tracker(tracker), _sounds(sounds), _haptics(haptics), _loop(loop) {}

  // Ends when the popup has closed or has failed, which is logged. The rewards must outlive the task.
  Engine::Task<> OpenInfoPopupAsync(std::span<const RewardData> firstPlaceRewards, bool isAutoOpen,
                                    int levelNum, AnalyticsLevelType analyticsLevelType);

 private:
  std::unique_ptr<IScreenService> _screens;
  RaceAnalyticsTracker& _tracker;
  ISfxPlayer& _sounds;
  IHapticsService& _haptics;
  Engine::Loop& _loop;
};

}  // namespace Tilvane
