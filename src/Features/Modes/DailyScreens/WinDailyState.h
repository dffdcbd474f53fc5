/*
 * Adapts the shared win flow of WinStateBase to daily puzzles by overriding how the screen is
 * filled and what the next-level and main-menu buttons do. One private helper gathers the screen's
 * data from the daily services, and leaving goes through the notifier.
 */
#pragma once

#include "Features/Common/Navigation/ChangeRootStateNotifier.h"
#include "Features/Common/User/UserDataProvider.h"
#include "Features/Meta/Gallery/GalleryIconLoader.h"
#include "Features/Modes/Daily/DailyAnalytics.h"
#include "Features/Modes/Daily/DailyChallengeLauncher.h"
#include "Features/Modes/Daily/DailyChallengeLevelsContainer.h"
#include "Features/Modes/Daily/DailyChallengeManager.h"
#include "Features/Modes/Win/WinStateBase.h"
#include "Features/Puzzle/PlayButton/PlayButtonFactory.h"

namespace Tilvane {

// The win of a stage, of a day, or of a whole month with its picture.
class WinDailyState : public WinStateBase {
 public:
  // Bundles the daily services as references. The state keeps a reference to the bundle itself, so
  // both the bundle and the services in it must live as long as the state.
  struct Daily {
    DailyChallengeManager& manager;
    DailyChallengeLevelsContainer& levels;
    DailyChallengeLauncher& launcher;
    DailyAnalytics& analytics;
    GalleryIconLoader& icons;
  };

  WinDailyState(Velmora::IFactory& factory, Daily& daily, UserDataProvider& user,
                PlayButtonFactory& playButtons, ChangeRootStateNotifier& notifier)
      : WinStateBase(factory, {.beforeWin = "daily_before_win", .win = "daily_win"}),
        _daily(daily),
        _user(user),
        _playButtons(playButtons),
        _notifier(notifier) {}

 private:
  Engine::Task<> InitWinScreen(WinScreenView& screen) override;
  Engine::Task<> OnNextLevelButtonClick() override;
  void ToMainMenuButtonClick() override;
  WinScreenDailyData GetWinScreenDailyData();

  Daily& _daily;
  UserDataProvider& _user;
  PlayButtonFactory& _playButtons;
  ChangeRootStateNotifier& _notifier;
};

}  // namespace Tilvane
