#pragma once

#include <string>

#include "Engine/Core/Signal.h"
#include "Features/Common/Config/ConfigProviders.h"
#include "Features/Common/User/UserDataProvider.h"

namespace Tilvane {

// How a player came into a group.
struct SegmentAssignment {
  std::string segmentId;
  int windowHours = 0;
  int levelRangeMin = 0;
  int levelRangeMax = 0;  // -1: there is no group above
  int levelNum = 0;
  int completedLevels = 0;  // within the window
};

// Puts players into groups by the levels they win within some days. The chest quest, the league and the race
// have settings for each group, while SegmentationConfigProvider says that they are on for the language.
class SegmentationSetup {
 public:
  SegmentationSetup(const SegmentationConfigProvider& config, UserDataProvider& user)
      : _config(config), _user(user) {}

  // For the main menu, whenever it opens: looks whether it is time to count anew or to choose a group.
  void SetupSegmentation();

  Engine::Signal<const SegmentAssignment&> Assigned;

 private:
  const SegmentationConfigProvider& _config;
  UserDataProvider& _user;
};

}  // namespace Tilvane
