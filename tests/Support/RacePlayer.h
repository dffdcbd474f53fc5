#pragma once

#include "Features/Economy/Currency/CurrencyService.h"
#include "Features/Meta/Race/RaceService.h"
#include "Support/MenuPlayer.h"
#include "Support/Started.h"

namespace Tilvane {

// Online on a Friday, with races from the first level on. The three paced rivals finish after two, four and
// twenty hours, and have half the goal of ten in half that time; a race lasts ten hours.
inline PlayerSetup WithRaces(PlayerSetup setup = {}) {
  setup.date = "2026-03-06 12:00";
  setup.isOnline = true;
  setup.configure = [configure = std::move(setup.configure)](Config::RemoteConfigs& config) {
    Config::RaceDataRemake& race = config.raceDataRemake;
    race.minLevelProgressToStart = 1;
    race.raceTotalDurationInMinutes = 600;
    race.raceRivalRules = {{120, 120, 60}, {240, 240, 120}, {1200, 1200, 600}};
    if (configure) configure(config);
  };
  return setup;
}

// A player in the menu who drives the race through its service.
class RacePlayer : public MenuPlayer {
 public:
  explicit RacePlayer(PlayerSetup setup = WithRaces()) : MenuPlayer(std::move(setup)) {}

  IRaceServiceRemake& Race() { return *Get<RaceServiceProxy>(); }
  Record::RaceUserDataRemake& Data() { return User().UserData().raceUserDataRemake; }
  int Coins() { return Get<CurrencyService>().Core().Balance(); }
  int Hints() { return User().UserData().boosterData->colorHintsCount; }

  RaceState Look() {
    Race().UpdateRaceState();
    return Race().CurrentRaceState();
  }

  void WinLevels(int count) {
    for (int i = 0; i < count; ++i) {
      Race().IncreaseRaceLevelCompleted();
      Race().IncreaseRaceLevelCompletedForStart();
    }
  }

  // Accepts the race that is on offer. False also when the start throws.
  bool Accept() {
    const Started start(Race().TryStartNewRaceAsync());
    WaitUntil([&] { return start.IsDone(); });
    return start.Failure().empty() && *start;
  }

  void StartRace() {
    WinLevels(1);
    Look();
    ASSERT_TRUE(Accept());
  }

  // Pays a finished race, as its screen does.
  RaceDataContainerRemake Collect() {
    RaceDataContainerRemake race = Race().GetCurrentRaceDataContainer();
    Race().FinishRace(race, race.Player()->positionNumber, LevelType::Default);
    return race;
  }
};

}  // namespace Tilvane
