#pragma once

#include "Engine/Widgets/Label.h"
#include "Features/Economy/Currency/CurrencyService.h"
#include "Features/Meta/League/LeaguePersistent.h"
#include "Features/Meta/League/LeagueService.h"
#include "Support/LevelPlayer.h"

namespace Tilvane {

// Online, with the league open from the first level on, so that no other feature's popup gets in the way. The
// default date is the Tuesday of the week from 2026-03-08 to 2026-03-14.
class LeaguePlayer : public LevelPlayer {
 public:
  // In the first level.
  explicit LeaguePlayer(PlayerSetup setup = {}) : LevelPlayer(1, WithLeague(std::move(setup))) {}

  LeagueService& League() { return Get<LeagueService>(); }
  LeaguePersistent& Week() { return Get<LeaguePersistent>(); }
  Record::LeagueData& Data() { return User().UserData().leagueData; }
  int Coins() { return Get<CurrencyService>().Core().Balance(); }
  int Hints() { return User().UserData().boosterData->colorHintsCount; }

  // Counts wins without playing them.
  void CountWins(int count) {
    for (int i = 0; i < count; ++i) League().IncreaseWinCounter();
  }
  // What opening the league does to its record.
  void Look() {
    League().UpdateFeatureStatus();
    WaitUntil([this] { return !Week().LeagueMembers().empty(); });
    Week().UpdateBotProgressIfNeed();
  }

  void Launch() override {
    LaunchToMenu();
    Wait(1);
  }
  void WinLevel() {
    for (const int level = User().LevelNum(); User().LevelNum() == level && PlayMove();) Wait(1.5);
    WaitFor("WinScreen");
  }
  void TapAndWait(std::string_view name, double seconds = 0.5) {
    Tap(name);
    Wait(seconds);
  }

 private:
  static PlayerSetup WithLeague(PlayerSetup setup) {
    setup.isOnline = true;
    setup.configure = [configure = std::move(setup.configure)](Config::RemoteConfigs& config) {
      config.leagueData.activateAfterLevel = 0;
      config.currencyData.enableDailyReward = false;
      config.specialOfferData = {};
      if (configure) configure(config);
      config.application.skipMenuOnFirstLaunch = false;
    };
    return setup;
  }
};

}  // namespace Tilvane
