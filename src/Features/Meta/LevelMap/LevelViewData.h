#pragma once

#include <optional>
#include <string>
#include <vector>

#include "Engine/Core/Geometry.h"
#include "Features/Puzzle/PlayButton/PlayButtonSetup.h"

namespace Tilvane {

// The look of one badge.
struct LevelContainerViewData {
  LevelModificatorType levelType = LevelModificatorType::Default;
  std::string backgroundColor;  // "#23856A"
  std::string levelTypeIcon;    // a picture's address

  void Fields(auto& field) {
    field("_levelType", levelType);
    field("_backgroundColor", backgroundColor);
    field("_levelTypeIcon", levelTypeIcon);
  }
};

struct LevelContainerViewSettings {
  std::vector<LevelContainerViewData> levelContainerViews;

  void Fields(auto& field) { field("_levelContainerViews", levelContainerViews); }
};

// What one sign of the map shows. Without a look it is invisible.
struct LevelViewData {
  bool isCurrentLevel = false;
  bool hasModificator = false;
  bool isLevelComplete = false;
  int levelNumber = 0;
  std::optional<LevelContainerViewData> look;
};

}  // namespace Tilvane
