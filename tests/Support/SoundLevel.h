#pragma once

#include <string>

#include "Features/Common/Level/LevelInfo.h"

namespace Tilvane {

// The smallest level that can be played: one row. Tests tell levels apart by the name of the theme.
inline LevelInfo SoundLevel(const std::string& themeName) {
  LevelInfo level{.uuid = "1", .size = "6x4", .categories = 1, .themeName = themeName};
  for (const char* word : {"Apple", "Cherry", "Kiwi", "Lemon", "Mango", "Plum"}) {
    level.cells.push_back({word, "Fruit"});
  }
  level.sequences.push_back({.data = {5, 4, 3, 2, 1, 0}});
  return level;
}

inline std::string LibraryOf(const LevelInfo& level) { return Velmora::ToJson(std::vector{level}); }

}  // namespace Tilvane
