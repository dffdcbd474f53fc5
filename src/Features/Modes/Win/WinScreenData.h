#pragma once

#include <string>

#include "Features/Puzzle/PlayButton/PlayButtonSetup.h"

// What the win states fill the win screen with. Texts are localized, pictures are addresses.
namespace Tilvane {

struct WinScreenClassicData {
  std::string levelCompletedLabel;
  PlayButtonSetupContainer playButtonSetupContainer;
  int fakeStatsPercent = 0;  // hidden when 0
  bool isCurrencyEnabled = false;
};

struct WinScreenDailyData {
  WinScreenClassicData common;
  bool isStageCompleted = false;  // the day's last one: the next button leads out
  bool isMonthCompleted = false;
  int currentStage = 0;
  int totalStages = 0;
  std::string cardUnlockedLabel;
  std::string rewardPicture;
};

struct WinScreenEventData {
  WinScreenClassicData common;
  bool isStageCompleted = false;
  int currentStage = 0;
  int totalStages = 0;
  int currentLevelIndexInStage = 0;  // the won cell of the picture, row by row
  int eventStageSize = 0;            // cells along one side
  std::string rewardPicture;
};

}  // namespace Tilvane
