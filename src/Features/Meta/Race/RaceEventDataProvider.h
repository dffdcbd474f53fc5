#pragma once

#include "Features/Common/User/UserDataProvider.h"

namespace Tilvane {

// The race's part of the player record. Change it in place and call Save.
struct RaceEventDataProvider {
  UserDataProvider& user;

  Record::RaceUserDataRemake& RaceUserData() const { return user.UserData().raceUserDataRemake; }
  void Save() const { user.Save(); }

  // Forgets the race and saves. The goal, the tutorial flag and both schedule entries stay.
  void ResetRaceData() const {
    Record::RaceUserDataRemake& race = RaceUserData();
    race.raceState = RaceState::Disabled;
    race.raceEventStartTime = race.raceEventEndTime = {};
    race.raceMemberDataList.clear();
    race.raceRivalMemberDataList.clear();
    race.raceLevelCompletedForStart = 0;
    Save();
  }
};

}  // namespace Tilvane
