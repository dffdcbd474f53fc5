#pragma once

#include "Features/Common/Analytics/UIAnalyticsSender.h"
#include "Features/Common/Navigation/StatePayloads.h"
#include "Features/Common/Popups/PopupService.h"
#include "Features/Modes/Play/LimitationPopup.h"
#include "Features/Puzzle/GameScreen/GameFieldHandler.h"

namespace Tilvane {

// Offers more time on a timed level, when it has run out or the player asks for it.
class TimeOffer {
 public:
  TimeOffer(PopupService& popups, UserDataProvider& user, const IConfigsProvider& configs,
            UIAnalyticsSender& analytics)
      : _popups(popups), _user(user), _configs(configs), _analytics(analytics) {}

  // Grants the time on Get; Restart and Skip are left to the caller. Never Cancel when time is out, since the
  // board would stay locked.
  Engine::Task<LimitationResult> Show(const CoreStatePayload& level, GameFieldHandler& field,
                                      bool isOutOfTime, bool canSkip);

 private:
  void Grant(int seconds, GameFieldHandler& field);

  PopupService& _popups;
  UserDataProvider& _user;
  const IConfigsProvider& _configs;
  UIAnalyticsSender& _analytics;
};

}  // namespace Tilvane
