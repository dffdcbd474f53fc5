#pragma once

#include <string>
#include <vector>

#include "Modules/Records/Codec.h"

namespace Tilvane {

inline constexpr const char* DailyLevelsContainerKey = "DailyLevelsContainer";

// The addresses of one language's library and map.
struct LocalLevelData {
  std::string localeId;  // "EN"
  std::string theme;     // of event levels: the event's id without its year
  std::string levelDataRef;
  std::string levelMapRef;

  void Fields(auto& field) {
    field("LocaleId", localeId);
    field("Theme", theme);
    field("LevelDataRef", levelDataRef);
    field("LevelMapRef", levelMapRef);
  }
};

// Describes the shipped levels of a kind.
struct LevelsContainer {
  std::vector<LocalLevelData> localLevels;
  std::string lastDate;  // of the daily levels: "yyyy-MM-dd"

  void Fields(auto& field) {
    field("LocalLevels", localLevels);
    field("LastDate", lastDate);
  }
};

}  // namespace Tilvane
