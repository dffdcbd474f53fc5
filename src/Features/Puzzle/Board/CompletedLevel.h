#pragma once

#include <string>
#include <utility>
#include <vector>

#include "Engine/Draw/Pictures.h"
#include "Features/Common/Config/ConfigProviders.h"
#include "Features/Common/Level/LevelType.h"
#include "Features/Puzzle/Board/CategoryColors.h"

// A snapshot of a solved board, which the player can view after the level has ended.
namespace Tilvane {

class BoardModel;

struct ViewCompletedLevelTileData {
  bool isPictureCategoryTile = false;  // merged from a picture category
  ColorCategoryData colors;
  std::string word;

  // Addresses of pictures; empty where the tile shows none.
  std::string pictureCategoryIcon;
  std::string pictureSprite;
};

struct ViewCompletedLevelCategoryData {
  std::string name;
  ColorCategoryData colors;
  std::vector<ViewCompletedLevelTileData> tiles;  // from the left
};

struct ViewCompletedLevelData {
  LevelType levelType = LevelType::Default;
  bool isDefaultLevelSize = false;
  std::string extraCategoryName;
  std::vector<ViewCompletedLevelCategoryData> categories;  // the rows from above, without empty ones

  bool HasExtraCategory() const { return !extraCategoryName.empty(); }
};

namespace ViewCompleteLevelDataMapper {
ViewCompletedLevelData Map(const BoardModel& board, LevelType levelType, const Engine::Pictures& pictures);
}

// Keeps the last solved board for the win screen.
class ViewCompletedLevelDataProvider {
 public:
  explicit ViewCompletedLevelDataProvider(const WinStatsDataConfigProvider& winStats) : _winStats(winStats) {}

  // Whether the win screen has a button for it. A skipped level leaves no board to show.
  bool IsLevelCompleteViewButtonEnabled() const { return !_data.categories.empty(); }

  const ViewCompletedLevelData& CompletedLevelData() const { return _data; }

  // Does nothing while the viewer is switched off.
  void SetLevelData(ViewCompletedLevelData data) {
    if (_winStats.Config().levelCompleteViewButtonEnabled) _data = std::move(data);
  }
  void ClearLevelData() { _data = {}; }

 private:
  const WinStatsDataConfigProvider& _winStats;
  ViewCompletedLevelData _data;
};

}  // namespace Tilvane
