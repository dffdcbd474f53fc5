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

// Picture levels have their own sizes, with the suffix "PL".
inline constexpr std::array<GameFieldSettings, 4> gameFieldSettings{{
    {"6x4", 6, 4},
    {"7x5", 7, 5},
    {"6x4PL", 6, 4},
    {"7x5PL", 7, 5},
}};

// An unknown size gets the first entry.
constexpr const GameFieldSettings& GetGameFieldSettings(std::string_view levelSize, bool isPictureLevel) {
  const auto found = std::ranges::find_if(gameFieldSettings, [&](const GameFieldSettings& settings) {
    return settings.size.starts_with(levelSize) &&
           settings.size.substr(levelSize.size()) == (isPictureLevel ? "PL" : "");
  });
  return found == gameFieldSettings.end() ? gameFieldSettings.front() : *found;
}

}  // namespace Tilvane
