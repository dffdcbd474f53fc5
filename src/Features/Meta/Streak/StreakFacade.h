#pragma once

#include <optional>

#include "Engine/Async/Task.h"
#include "Features/Meta/Streak/StreakData.h"

namespace Tilvane {

class CurrencyService;
class StreakPopupPresenter;
class StreakService;

// The streak's entry for the count of a win, the win screen and the main menu.
class StreakFacade {
 public:
  StreakFacade(StreakService& streak, StreakPopupPresenter& popups, CurrencyService& coins)
      : _streak(streak), _popups(popups), _coins(coins) {}

  // Counts the day, and claims and pays its milestone. Empty when the win doesn't count. The win screen
  // reports the payment.
  std::optional<StreakWin> CountWin();

  // Shows what CountWin has saved.
  Engine::Task<> ShowAfterWinAsync(StreakWin win);

  std::optional<StreakWidgetState> WidgetState() const;  // empty while the widget is hidden

  // True when the player has chosen to play.
  Engine::Task<bool> HandleWidgetClickAsync(int levelNumber);

 private:
  int PayMilestone(int reward);

  StreakService& _streak;
  StreakPopupPresenter& _popups;
  CurrencyService& _coins;
};

}  // namespace Tilvane
