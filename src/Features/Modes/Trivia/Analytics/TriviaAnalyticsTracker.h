#pragma once

#include <string>

#include "Features/Common/Analytics/AnalyticsSenders.h"
#include "Features/Common/Analytics/LevelAnalyticsSender.h"
#include "Features/Common/Analytics/PopupAnalytics.h"
#include "Features/Common/User/UserDataProvider.h"
#include "Features/Economy/NoAds/NoAdsPersistent.h"
#include "Features/Meta/GenericGameModes/GenericGameModesDataProvider.h"
#include "Features/Meta/League/LeagueService.h"
#include "Features/Modes/Trivia/Progress/TriviaProgressDataProvider.h"
#include "Features/Modes/Trivia/World/TriviaLogicContext.h"

namespace Tilvane::Trivia {

// The events of the mode's popups and tutorial, and of a round that is given up. The round reports its own
// win.
struct TriviaAnalyticsTracker {
  IPopupAnalytics& popups;
  LevelAnalyticsSender& levels;
  const TutorialAnalyticsSender& tutorials;
  const TriviaProgressDataProvider& progress;
  const GenericGameModesDataProvider& settings;
  const INoAdsPersistentReadonly& noAds;
  const LeagueService& league;
  UserDataProvider& user;

  void SendPausePopupShow() const;
  void SendPausePopupAction(const std::string& action) const;
  void SendLosePopupShow() const;
  void SendLosePopupAction(const std::string& action) const;

  // Describes the round as it was last saved.
  void SendLevelFinishEvent(const std::string& result, const std::string& reason,
                            const ITriviaTimerController& timer) const;
  void SendTutorialStepEvent(int tutorialStep, int secCount) const;
};

}  // namespace Tilvane::Trivia
