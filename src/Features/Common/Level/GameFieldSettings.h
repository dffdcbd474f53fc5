#pragma once

#include <algorithm>
#include <array>
#include <string_view>

namespace Tilvane {

// The board's dimensions for a level size. Gaps are in canvas units.
struct GameFieldSettings {
  std::string_view size;
  int columnCount;
  int rowCount;  // visible rows; any further rows are hidden
  int widthBetweenTiles = 8;
  int heightBetweenTiles = 66;

  int VisibleTileViewCount() const { return columnCount * rowCount; }
};

inline constexpr std::array<GameFieldSettings, 2> gameFieldSettings{{{"6x4", 6, 4}, {"7x5", 7, 5}}};

// An unknown size gets the first entry.
constexpr const GameFieldSettings& GetGameFieldSettings(std::string_view levelSize) {
  const auto found = std::ranges::find(gameFieldSettings, levelSize, &GameFieldSettings::size);
  return found == gameFieldSettings.end() ? gameFieldSettings.front() : *found;
}

}  // namespace Tilvane
