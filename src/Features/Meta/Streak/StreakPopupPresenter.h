#pragma once

#include "Engine/Async/Task.h"
#include "Features/Meta/Streak/StreakData.h"

namespace Tilvane {

class CurrencyService;
class IHapticsService;
class ISfxPlayer;
class PopupService;
class StreakAnalyticsTracker;
class StreakPopupView;
class StreakService;
class StreakTutorialPopupView;
class UserDataProvider;

// Shows the streak's popups. They change nothing: the day and its milestone are saved with the win.
class StreakPopupPresenter {
 public:
  StreakPopupPresenter(const StreakService& streak, PopupService& popups, CurrencyService& coins,
                       ISfxPlayer& sounds, IHapticsService& haptics, StreakAnalyticsTracker& analytics,
                       UserDataProvider& user)
      : _streak(streak),
        _popups(popups),
        _coins(coins),
        _sounds(sounds),
        _haptics(haptics),
        _analytics(analytics),
        _user(user) {}

  // A milestone's coins fly when the bar has reached it.
  Engine::Task<> ShowPopupWithArgsAsync(StreakPopupArgs args);

  // True when the player has chosen to play.
  Engine::Task<bool> ShowFromWidgetAsync(int levelNumber);

  Engine::Task<> ShowTutorialAsync();

 private:
  Engine::Task<bool> Show(StreakPopupArgs args);  // false without an answer
  Engine::Task<> Animate(StreakPopupView& view, StreakPopupArgs args);
  Engine::Task<> Teach(StreakTutorialPopupView& view);
  void OnNumberActivated();

  const StreakService& _streak;
  PopupService& _popups;
  CurrencyService& _coins;
  ISfxPlayer& _sounds;
  IHapticsService& _haptics;
  StreakAnalyticsTracker& _analytics;
  UserDataProvider& _user;
};

}  // namespace Tilvane
