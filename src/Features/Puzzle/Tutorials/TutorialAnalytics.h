#pragma once

#include "Features/Common/Analytics/AnalyticsSenders.h"
#include "Features/Common/Level/LevelType.h"
#include "Features/Puzzle/CipherWords/CipherWordsProvider.h"

namespace Tilvane {

// The "g_tutorial_step" events of a level's tutorials. They differ in which level number they carry.
struct TutorialAnalytics {
  const TutorialAnalyticsSender& sender;
  UserDataProvider& user;

  // These two report the tutorial time of the player's record.
  void SendFirstTutorialStep(int step, bool isTextLevel) const;
  void SendSecondTutorialStep(int step, bool isTextLevel) const;

  void SendCipherWordsStep(int step, int secCount, CipherWordsType cipherType) const;
  void SendDoubleSidedStep(int step, int secCount) const;
  void SendPictureStep(int step, int secCount, LevelType levelType) const;

 private:
  void Send(const char* tutorialType, int levelNumber, int step, int secCount) const;
};

}  // namespace Tilvane
