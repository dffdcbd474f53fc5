#pragma once

#include <algorithm>
#include <array>
#include <string_view>

namespace Tilvane {

// How large a board is, by the size that its level names. Gaps are canvas units.
struct GameFieldSettings {
  std::string_view size;
  int columnCount;
  int rowCount;  // what lies below is hidden
  int widthBetweenTiles = 8;
  int heightBetweenTiles = 66;

  int VisibleTileViewCount() const { return columnCount * rowCount; }
};

// Picture levels have sizes of their own, with "PL" behind.
inline constexpr std::array<GameFieldSettings, 4> gameFieldSettings{{
    {"6x4", 6, 4},
    {"7x5", 7, 5},
    {"6x4PL", 6, 4},
    {"7x5PL", 7, 5},
}};

// The first of the table for a size that it lacks.
constexpr const GameFieldSettings& GetGameFieldSettings(std::string_view levelSize, bool isPictureLevel) {
  const auto found = std::ranges::find_if(gameFieldSettings, [&](const GameFieldSettings& settings) {
    return settings.size.starts_with(levelSize) &&
           settings.size.substr(levelSize.size()) == (isPictureLevel ? "PL" : "");
  });
  return found == gameFieldSettings.end() ? gameFieldSettings.front() : *found;
}

}  // namespace Tilvane
