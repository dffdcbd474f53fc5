#pragma once

#include <functional>
#include <string>

#include "Features/Common/Level/LevelType.h"

// What root states are entered with. Fill these with designated initializers.
namespace Tilvane {

struct CoreStatePayload {
  static CoreStatePayload CreateFirstLaunchPayload() { return {}; }

  // A switch of the developer console, which then wins every level and goes on to the next.
  static inline bool AutoCompleteFromNextLevel = false;

  // The number in the map, the picture level's id, the count of completed days or the event level's index.
  int levelNumber = 0;
  LevelType levelType = LevelType::Default;
  bool hasLevelProgress = false;
  std::string analyticLevelStatus = "new";  // or "continue"
  bool isSkippingScreenAnimation = false;
  int stage = -1;         // within a day or an event level
  std::string dailyDate;  // "ddMMyyyy"
  std::string eventId;
  int eventPage = -1;
  bool isPictureLevel = false;
  bool isTextLevel = false;

  // Called once the level state has entered and its field is ready; sends the level's start event.
  std::function<void()> analyticsCallback;
};

struct WinStatePayload {
  std::string analyticLevelStatus;
  int hintUsed = 0;
  bool isAnagramLevel = false;
  bool isBlankLevel = false;
  bool isHardLevel = false;  // and hard levels are switched on
  std::string size;
  int categories = -1;  // including the extra one
  int categoriesLeft = -1;
  int hintCipherUsed = 0;
  std::string cipherType;
  int hintCipherCount = 0;
  int categoryHintsUse = 0;
  bool categoryHintEnabled = false;
  int pictureTimerHintsUse = 0;
  CoreStatePayload coreStatePayload;  // what the level was entered with
};

struct EventStatePayload {
  std::string placement;  // "main", "win" or "restart"
};

}  // namespace Tilvane
