#pragma once

#include <string>

#include "Engine/Core/Signal.h"
#include "Features/Common/Config/ConfigProviders.h"
#include "Features/Common/User/UserDataProvider.h"

namespace Tilvane {

// The data from which a player's segment was chosen.
struct SegmentAssignment {
  std::string segmentId;
  int windowHours = 0;
  int levelRangeMin = 0;
  int levelRangeMax = 0;  // -1 for the highest segment
  int levelNum = 0;
  int completedLevels = 0;  // within the window
};

// Assigns players to segments by the levels they win within a time window. The chest quest, the league and
// the race have settings per segment, which apply while segmentation is enabled for the language.
class SegmentationSetup {
 public:
  SegmentationSetup(const SegmentationConfigProvider& config, UserDataProvider& user)
      : _config(config), _user(user) {}

  // Called whenever the main menu opens: restarts the window or assigns a segment when that is due.
  void SetupSegmentation();

  Engine::Signal<const SegmentAssignment&> Assigned;

 private:
  const SegmentationConfigProvider& _config;
  UserDataProvider& _user;
};

}  // namespace Tilvane
