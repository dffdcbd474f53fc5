#pragma once

#include <algorithm>
#include <map>
#include <span>
#include <string>
#include <vector>

#include "Features/Common/Level/AnalyticsLevelType.h"
#include "Features/Common/Level/LevelType.h"
#include "Features/Common/User/RaceData.h"
#include "Features/Meta/Rewards/RewardService.h"

// The values that the race hands to its flows and views.
namespace Tilvane {

class UIScreen;

struct RaceMemberContainer {
  bool isPlayer = false;
  bool isWinner = false;
  int levelProgress = 0;
  std::string nickName;
  int positionNumber = 0;  // from 1
};

using RacePrizes = std::map<int, std::vector<RewardData>>;  // by finishing position

// A snapshot of the race. The one for the widget has only the state, the members and the target time.
struct RaceDataContainerRemake {
  bool isPlayerWinner = false;
  bool isTutorialShown = false;
  int raceGoal = 0;
  RaceState raceState = RaceState::Disabled;
  RacePrizes rewardContainers;
  std::vector<RaceMemberContainer> raceMembers;  // the leader first
  Velmora::DateTime targetTime;                  // the race's end
  std::string raceDescription;
  std::string raceFinishDescription;

  bool HasStarted() const { return raceState == RaceState::Running || raceState == RaceState::Finished; }

  // Null when the player is not among the members.
  const RaceMemberContainer* Player() const {
    const auto found = std::ranges::find(raceMembers, true, &RaceMemberContainer::isPlayer);
    return found == raceMembers.end() ? nullptr : &*found;
  }

  // Empty for a position without prizes.
  std::span<const RewardData> RewardsOf(int position) const {
    const auto found = rewardContainers.find(position);
    return found == rewardContainers.end() ? std::span<const RewardData>() : found->second;
  }
};

// From where a flow of the race was started.
struct RaceFlowContext {
  UIScreen* screen = nullptr;  // coins fly over it
  bool isAutoOpen = false;     // or else by a tap
  std::string placement;
  int levelNum = 0;
  AnalyticsLevelType analyticsLevelType = AnalyticsLevelType::standard;
  LevelType levelType = LevelType::Default;
};

}  // namespace Tilvane
