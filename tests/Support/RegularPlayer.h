#pragma once

#include "Engine/Widgets/Label.h"
#include "Features/Common/Navigation/ChangeRootStateNotifier.h"
#include "Features/Economy/Currency/CurrencyService.h"
#include "Support/LevelPlayer.h"

namespace Tilvane {

// A player who comes back day after day, with the streak and the chest quest. Starts in the menu, before
// level 5.
class RegularPlayer : public LevelPlayer {
 public:
  explicit RegularPlayer(PlayerSetup setup = {}) : LevelPlayer(5, WithFeatures(std::move(setup))) {
    Launch();
  }

  void Launch() override {
    LaunchToMenu();
    Wait(1);
  }
  void ComeBackOn(const std::string& date) {
    Quit();
    SetDate(date);
    Launch();
  }
  void GoToMenu() {
    Get<ChangeRootStateNotifier>().RequestMainMenu();
    Wait(1.5);
  }

  void PlayCategory() {
    const int completed = Level().CompletedTotalCategoryCount();
    while (Level().CompletedTotalCategoryCount() == completed && PlayMove()) Wait(2.5);
  }
  // Plays the open level until the win screen is up.
  void Win() {
    while (!Level().IsLevelComplete() && PlayMove()) Wait(2.5);
    WaitFor("WinScreen");
  }

  // Waits until the button can be pressed, and afterwards until a popup has faded.
  void TapWhenReady(std::string_view name) {
    WaitUntil([&] { return Find(name) && std::ranges::count(Buttons(), Find(name)) > 0; }, 15);
    Tap(name);
    Wait(0.5);
  }

  int Coins() { return Get<CurrencyService>().Core().Balance(); }
  int Hints() { return User().UserData().boosterData->colorHintsCount; }

 private:
  // Without the daily gift and the books, whose popups would come in between.
  static PlayerSetup WithFeatures(PlayerSetup setup) {
    setup.hasStreakAndChestQuest = true;
    setup.configure = [configure = std::move(setup.configure)](Config::RemoteConfigs& config) {
      config.currencyData.enableDailyReward = config.booksData.enabled = false;
      if (configure) configure(config);
    };
    return setup;
  }
};

}  // namespace Tilvane
